#include "game/items/common/ball.hpp"

#include <cmath>

#include "game/frame/sounds.hpp"
#include "game/items/common/chain.hpp"
#include "game/rooms/room_item.hpp"

namespace {

struct hop {
    float height, time, width, flatness, volume;  // the first two in parts of the whole, the next two at its landing
};
constexpr hop hops[] = {{1, 4, 1.2f, 0.8f, 0.8f},
                        {0.65f, 3, 1.1f, 0.9f, 0.6f},
                        {0.3f, 2, 1.05f, 0.95f, 0.4f},
                        {0.1f, 1.5f, 1.02f, 0.98f, 0.2f},
                        {0.05f, 0.8f, 1, 1, 0.1f}};

void land(room_item& ball, float volume) {
    if (!ball.drop_sound.empty()) sounds::play_sound(ball.drop_sound.any(), {.factor = volume});
    ball.on_drop_reached(volume);
}

void bounce(room_item& ball, float fall) {
    const float ground = ball.y, height = 0.3f * fall, pace = 3 + 7 * std::sqrt(height);
    ball.reorder_y = ground;
    ball.on_drop_reached(1);
    std::vector<engine::transition_params> steps;
    for (const hop& h : hops) {
        steps.push_back({.y = ground - height * h.height, .x_scale = 1, .y_scale = 1, .time = pace * h.time,
                         .shape = engine::easings::out_sine});
        steps.push_back({.y = ground, .x_scale = h.width, .y_scale = h.flatness, .time = pace * h.time,
                         .shape = engine::easings::in_sine,
                         .on_complete = [&ball, volume = h.volume] { land(ball, volume); }});
    }
    steps.back().on_complete = [&ball] {
        land(ball, hops[4].volume);
        ball.dropping = false;
    };
    create_chain(ball, "drop", ball, std::move(steps));
}

}  // namespace

void add_ball(room_item& ball, std::string_view picture) {
    auto& rolling = ball.part(picture);
    rolling.rotation = ball.saved_param("rotation", rolling.rotation);
    ball.bounce = [&ball](float fall) { bounce(ball, fall); };
}
