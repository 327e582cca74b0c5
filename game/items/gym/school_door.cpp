#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/doors.hpp"
#include "game/items/common/pop_in.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/gym/gym.hpp"
#include "game/ui/lib_interface.hpp"

namespace gym {

namespace {

// The way into the hall asks the same before the room is left as the home button does.
void ask_like_home_button(round_button& way) {
    way.is_in_room = true;
    if (!lib_interface::interface) return;
    way.leave_room_callback = lib_interface::interface->button("home_button").leave_room_callback;
}

}  // namespace

void add_school_door_functions(room_item& door) {
    auto* way = door.item<round_button>("button");
    auto& sign = door.part("arrows");
    const auto& places = door.part_data("arrows");
    const bool christmas = tavrin_settings.pack("christmas");

    add_door(door, {"open_door", "close_door", {}, {}, [&, way, christmas](bool on, bool silent) {
        sign.x = places.at(on ? "x_opened" : "x_closed"), sign.y = places.at(on ? "y_opened" : "y_closed");
        show_if_drawn(door, "mistletoe_opened", christmas && on);
        show_if_drawn(door, "mistletoe_closed", christmas && !on);
        show_if_drawn(door, "button", on);
        if (way && on && !silent) pop_in(*way);
    }});
    for (auto look : {"opened", "closed"}) door.part(look).hit_testable = true;
    if (way) door.post_create_next_frame = [way] { ask_like_home_button(*way); };
    door.open(false, true);
}

}  // namespace gym
