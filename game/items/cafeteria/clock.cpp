/*
 * Sets the hands at once, so that they are right before the first tick, then on each 1000 ms tick,
 * which is silent where loudness is 0.
 */
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/clock_hands.hpp"
#include "game/rooms/loudness.hpp"

namespace cafeteria {

void add_cafeteria_clock_functions(room_item& clock) {
    set_hands(clock, "hour", "minute");
    clock.create_timer("tick", 1000, [&clock] {
        set_hands(clock, "hour", "minute");
        const float loud = loudness(clock.content_bounds(), 100);
        if (loud > 0) sounds::play_sound("clock_tick", {.factor = loud});
    }, 0);
}

}  // namespace cafeteria
