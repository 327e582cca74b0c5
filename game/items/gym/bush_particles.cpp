#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

void add_bush_particles_functions(room_item& bush) {
    const bool snowy = tavrin_settings.pack("christmas") && bush.properties.contains("snow_particles_y");
    const std::string burst = snowy ? "bush_snow_particles" : "tree_particles";
    const float height = bush.properties.value(snowy ? "snow_particles_y" : "particles_y", -bush.height() / 2);

    bush.on_touch = [&bush, burst, height](const item_event& event) {
        if (!event.ended()) return;
        const float usual = bush.params.scale_y;
        sounds::play_sound("background_bush_" + std::to_string(engine::random_int(1, 3)));
        create_chain(bush, "touch_jump", bush,
                     {{.y_scale = 0.9f * usual, .time = 100, .shape = engine::easings::out_sine,
                       .on_complete = [&bush, burst, height] { play_effect(burst, bush, {0, height}); }},
                      {.y_scale = usual, .time = 1000, .shape = engine::easings::out_elastic}});
        if (auto* shadow = bush.item("shadow"))
            create_chain(bush, "touch_sh", *shadow,
                         {{.x_scale = 1.1f, .time = 100, .shape = engine::easings::out_sine},
                          {.x_scale = 1, .time = 1000, .shape = engine::easings::out_elastic}});
    };
    bush.on_destroy = [burst] { end_effect(burst); };
}

}  // namespace gym
