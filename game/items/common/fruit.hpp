// Fruit that hangs on trees, bushes and potted plants until somebody picks it.
#pragma once

#include "game/rooms/room_object.hpp"

// Where the placement says; in the layer that it names. While it hangs there it belongs to the plant's look.
inline room_item& hang_fruit(room_item& plant, item_placement fruit) {
    room_object& room = *plant.room_ref;
    fruit.name = room.get_unique_idx(fruit.name, &plant);
    fruit.default_parent.idx = plant.idx;
    fruit.data["properties"]["dont_hide_on_edit"] = true;
    room_item& made = *room.add_item(fruit);
    made.on_remove_from = [&made] { made.dont_hide_on_edit = false; };
    return made;
}
