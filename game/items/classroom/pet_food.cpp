/*
 * Shaking the can gives "food", the same word by which the fed animals take in what is poured on
 * them.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/pouring.hpp"

namespace classroom {

void add_pet_food_functions(room_item& can) {
    add_pouring(can, {.effect = "food_can_particles", .left = {{-13.5f, -3}}, .turning = {"can"},
                      .sounds = {"food_dispenser_shake"}, .gives = "food", .drops = "P_FOOD_CAN_PARTICLES"});
}

}  // namespace classroom
