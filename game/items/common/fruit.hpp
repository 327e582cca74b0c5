// Fruit that hangs on trees, bushes and potted plants until somebody picks it.
#pragma once

#include "game/rooms/room_object.hpp"

// Where the placement says; in the layer that it names.
inline room_item& hang_fruit(room_item& plant, item_placement fruit) {
    room_object& room = *plant.room_ref;
    fruit.name = room.get_unique_idx(fruit.name, &plant);
    fruit.default_parent.idx = plant.idx;
    room_item& made = *room.add_item(fruit);
    made.in_container = true;
    return made;
}
