/*
 * Bounces at each tap; picture and sound start only from rest.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/classroom/clockwork.hpp"

namespace classroom {

void add_snowglobe_functions(room_item& globe) { add_clockwork(globe, "snowglobe_reskin"); }

}  // namespace classroom
