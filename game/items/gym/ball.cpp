#include "game/items/common/ball.hpp"

#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

void add_ball_functions(room_item& ball) {
    add_ball(ball, "ball");
    if (!tavrin_settings.pack("christmas")) return;
    ball.on_drop_reached = [&ball] {
        services::lib_particles.preset("ball_snow_particles", services::preset_options{
            .play = true, .x = 0, .y = 0, .group = ball, .draw_parent = ball.parent()});
    };
    ball.on_destroy = [] { end_effect("ball_snow_particles"); };
}

}  // namespace gym
