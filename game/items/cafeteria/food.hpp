// What all share that hand out food: how many pieces of a kind may be in the room, and how one sounds that falls into
// its place. When a piece is gone, the room tells them by the event "check_food".
#pragma once

#include <string_view>

class room_item;

namespace cafeteria {

int get_food_counter(const room_item& near, std::string_view count_idx);
// `pending`: pieces that the dispenser shows without their being in the room.
bool can_spawn_new(const room_item& dispenser, std::string_view id, int pending = 0);

float item_reset_fall_volume();  // of its sound: less for each further piece of a step

}  // namespace cafeteria
