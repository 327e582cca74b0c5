#include "game/frame/sounds.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/lib_transitions.hpp"

namespace chemistryroom {

void add_potato_functions(room_item& potato) {
    potato.turn = [&potato](bool on, bool) {
        potato.is_on = on;
        potato.part("battery_shine_add").visible = on;
        potato.report();
    };
    potato.on_touch = [&potato](const item_event& event) {
        if (!event.ended()) return;
        lib_transitions::elastic_bounce(potato);
        potato.turn(!potato.is_on);
        sounds::play_sound(potato.is_on ? "potato_light_on" : "potato_light_off");
    };
    potato.turn(false, true);
}

}  // namespace chemistryroom
