#include "game/items/common/common.hpp"
#include "game/items/common/taking_turns.hpp"
#include "game/rooms/room_item.hpp"

void add_xmas_light_right_functions(room_item& lights) { take_turns(lights, "lights_add_2", "lights_add_1"); }
