/*
 * Moves the top of a bottle's picture down and up while it is pressed, and gives off a sound and a
 * cloud with each stroke. Pressing and letting go use one transition name and one particle id, so
 * that the release ends what the press began.
 */
#include "game/items/common/perfume_pump.hpp"

#include "engine/display/picture.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace {
constexpr auto clouds = "parfum_particles";
}

perfume_pump::perfume_pump(room_item& bottle, look look)
    : bottle_(bottle), look_(std::move(look)), kind_(bottle.properties.value("particle_id", 1)) {
    // Holds the id by value, so it needs nothing of the pump when the bottle goes.
    bottle.on_destroy = [kind = kind_] { end_effect(clouds, kind); };
}

void perfume_pump::press(bool on) {
    auto& glass = bottle_.part<engine::picture>(look_.glass);
    const float down = on ? 3 : 0;
    engine::transition_params way{.numbers = {{&glass.corners.y1, down}, {&glass.corners.y4, down}}, .time = 150};
    if (on) {
        // 0 iterations repeat without end, one stroke in 600 ms. The first cloud comes from the
        // direct call, the later ones from on_repeat.
        way.time = 600, way.iterations = 0;
        way.shape = engine::easings::continuous_loop;
        way.on_repeat = [this] { spray(); };
        spray();
    } else {
        services::lib_particles.preset(clouds, services::preset_options{.stop = true, .id = kind_});
    }
    bottle_.create_transition("squeeze", glass, way);
}

void perfume_pump::spray() const {
    sounds::play_sound(look_.sound);
    services::lib_particles.preset(
        clouds, services::preset_options{.play = true, .group = bottle_, .draw_parent = bottle_.room_ref->layer(look_.air),
                                         .target = bottle_, .target_offset_x = look_.nozzle.x,
                                         .target_offset_y = look_.nozzle.y, .id = kind_});
}
