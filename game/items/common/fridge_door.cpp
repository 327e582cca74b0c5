#include "game/items/common/fridge_door.hpp"

#include "game/items/common/doors.hpp"
#include "game/rooms/room_item.hpp"

void add_fridge_door(room_item& fridge, bool open_at_first) {
    add_door(fridge, {"fridge_open", "fridge_close", {.opened = {"opened", "inside"}}});
    fridge.open(open_at_first, true);
}
