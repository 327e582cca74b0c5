#include "game/items/classroom/classroom.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

// The chalk lies a little nearer than all else: what is bigger would hide it.
void add_chalk_tray_functions(room_item& tray) {
    tray.on_insert = [](room_item& item) { return item.id == "chalk" ? insert_place{.y = 1} : insert_place{}; };
}

}  // namespace classroom
