/*
 * Switches the mirror's light with each finished touch and reports the new state; the sound
 * belongs to the touch, so the state set from the properties at the start is silent.
 */
#include "game/frame/sounds.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

namespace musicroom {

void add_mirror_functions(room_item& mirror) {
    auto& sound = mirror.own<engine::play_id>();
    mirror.turn = [&mirror](bool on) {
        mirror.part("shine_add").visible = mirror.is_on = on;
        mirror.report();
    };
    mirror.on_touch = [&mirror, &sound](const item_event& event) {
        if (!event.ended()) return;
        mirror.turn(!mirror.is_on);
        sounds::stop_play_sound(sound, "mirror_light");
    };
    mirror.turn(mirror.properties.value("is_on", false));
}

}  // namespace musicroom
