/*
 * A tap bounces it and starts picture and sound, unless it's still playing.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/classroom/clockwork.hpp"

namespace classroom {

void add_microscope_functions(room_item& microscope) { add_clockwork(microscope, "microscope_reskin"); }

}  // namespace classroom
