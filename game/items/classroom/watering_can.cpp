#include "game/items/classroom/classroom.hpp"
#include "game/items/common/can.hpp"

namespace classroom {

void add_watering_can_functions(room_item& can) {
    add_can(can, {.effect = "water_particles", .drops = "P_WATER_PARTICLES", .spout = {-24, 1},
                  .sound = "waterbottle_spill", .sound_delay = 150});
}

}  // namespace classroom
