#include "game/items/common/pouring.hpp"
#include "game/items/gym/gym.hpp"

namespace gym {

void add_yard_can_functions(room_item& can) {
    add_pouring(can, {.effect = "water_particles", .left = {{-24, 1}}, .turning = {"can"},
                      .sounds = {"waterbottle_spill"}, .gives = "water", .drops = "P_WATER_PARTICLES"});
}

}  // namespace gym
