/*
 * Holding a finger on the extinguisher shows its pressed look, sprays particles from the nozzle
 * and loops a sound; letting go undoes all three. Both ways run through press.
 */
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_object.hpp"

namespace hall {

namespace {

constexpr auto spray = "fire_extinguisher_particles";
constexpr engine::point nozzle{-12, -76};

void press(room_item& extinguisher, bool on) {
    show_either(extinguisher, on, "on", "off");
    // The old channel is faded and forgotten before a new loop is held, so pressing twice leaves
    // no loop running.
    engine::audio::fade_out(extinguisher.sound_channel, 100);
    extinguisher.sound_channel = {};
    if (!on) return void(services::lib_particles.preset(spray, services::preset_options{.stop = true}));
    services::lib_particles.preset(
        spray, services::preset_options{.play = true, .group = extinguisher,
                                        .draw_parent = extinguisher.room_ref->layer("effects"), .target = extinguisher,
                                        .target_offset_x = nozzle.x, .target_offset_y = nozzle.y});
    extinguisher.hold_sound(sounds::play_sound("fire_extinguish", {.loops = -1}));
}

}  // namespace

void add_fire_extinguisher_functions(room_item& extinguisher) {
    extinguisher.on_touch = [&extinguisher](const item_event& event) {
        // Moves are passed over, or they would end the spray under a resting finger. A forced
        // touch counts as letting go, even when it begins.
        if (!event.moved()) press(extinguisher, event.began() && !event.forced);
    };
    extinguisher.on_destroy = [] { end_effect(spray); };
}

}  // namespace hall
