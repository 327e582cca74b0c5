/*
 * Sets the hands at once, so that they don't wait for the first tick of the 1000 ms timer that
 * sets them from then on.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/clock_hands.hpp"

namespace classroom {

void add_clock_functions(room_item& clock) {
    const auto show_time = [&clock] { set_hands(clock, "pointer_h", "pointer_m", "pointer_s"); };
    show_time();
    clock.create_timer("time", 1000, show_time, 0);
}

}  // namespace classroom
