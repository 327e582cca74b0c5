/*
 * The bug eats where it rests, so no offset is given.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/classroom/fed_animal.hpp"

namespace classroom {

void add_stick_bug_functions(room_item& glass) { glass.own<fed_animal>(glass, "bug"); }

}  // namespace classroom
