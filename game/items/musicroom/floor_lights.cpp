/*
 * Leaves everything to take_turns(), naming lights_add_2 before lights_add_1.
 */
#include "game/items/common/taking_turns.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

namespace musicroom {

void add_floor_lights_functions(room_item& lights) { take_turns(lights, "lights_add_2", "lights_add_1"); }

}  // namespace musicroom
