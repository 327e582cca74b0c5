#include "game/items/common/can.hpp"
#include "game/items/gym/gym.hpp"

namespace gym {

void add_yard_can_functions(room_item& can) {
    add_can(can, {.effect = "water_particles", .drops = "P_WATER_PARTICLES", .spout = {-24, 1},
                  .sound = "waterbottle_spill"});
}

}  // namespace gym
