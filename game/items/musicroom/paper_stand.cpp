/*
 * Gives whatever is put on the stand an r of 5, with the rest of its place left at the defaults.
 */
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

namespace musicroom {

void add_paper_stand_functions(room_item& stand) {
    stand.on_insert = [] { return insert_place{.r = 5}; };  // leaning back
}

}  // namespace musicroom
