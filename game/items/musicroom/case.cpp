/*
 * Gives the case its door, lays items with floor_rotate at -90 degrees, and finally applies its
 * stored state; an unset one counts as closed.
 */
#include "game/items/common/doors.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

namespace musicroom {

void add_case_functions(room_item& box) {
    add_door(box, {"instrument_trunk_open", "instrument_trunk_close", {.opened = {"opened", "inside"}}});
    box.on_insert = [](room_item& item) {      // guitars lie in it
        return insert_place{.r = item.floor_rotate ? std::optional(-90.0f) : std::nullopt};
    };
    box.open(box.is_opened == true, true);
}

}  // namespace musicroom
