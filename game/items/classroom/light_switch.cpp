/*
 * The lamp's state is handed on to the room's "space" item, if there is one, so both go on and off
 * together.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/room_object.hpp"

namespace classroom {

void add_light_switch_functions(room_item& lamp) {
    lamp.turn = [&lamp](bool on, bool silent) {
        lamp.is_on = on;
        show_either(lamp, on, "on", "off");
        if (room_item* space = lamp.room_ref->find("space")) space->turn(on, silent);
        lamp.report();
    };
    turn_on_tap(lamp);
    // Starts dark, and silently.
    lamp.turn(false, true);
}

}  // namespace classroom
