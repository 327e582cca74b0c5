/*
 * Tipping the can gives "water", the word by which the ficus knows it is being watered; the
 * spilling sound has its own timing.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/pouring.hpp"

namespace classroom {

void add_watering_can_functions(room_item& can) {
    add_pouring(can, {.effect = "water_particles", .left = {{-24, 1}}, .turning = {"can"},
                      .sounds = {"waterbottle_spill"}, .sound_after = 250, .sound_rise = 100, .gives = "water",
                      .drops = "P_WATER_PARTICLES"});
}

}  // namespace classroom
