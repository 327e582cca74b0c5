#include "game/items/classroom/classroom.hpp"
#include "game/items/classroom/clockwork.hpp"

void classroom::add_snowglobe_functions(room_item& globe) { add_clockwork(globe, "snowglobe_reskin"); }
