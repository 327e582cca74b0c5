#include "game/items/classroom/classroom.hpp"
#include "game/items/common/can.hpp"

namespace classroom {

void add_pet_food_functions(room_item& can) {
    add_can(can, {.effect = "food_can_particles", .drops = "P_FOOD_CAN_PARTICLES", .spout = {-13.5f, -3},
                  .sound = "food_dispenser_shake"});
}

}  // namespace classroom
