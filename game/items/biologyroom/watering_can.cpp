#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/common/pouring.hpp"

namespace biologyroom {

void add_watering_can_functions(room_item& can) {
    add_pouring(can, {.effect = "watering_from_can_particles", .left = {{-55, -10}},
                      .right = pouring_manner::spout{{23, -10}}, .tilt = -50,
                      .turning = {"watering_can_off", "watering_can_on"}, .resting = "watering_can_off",
                      .tilted = "watering_can_on", .sounds = {"watering_can_flow"}, .sound_after = 250,
                      .sound_rise = 100, .gives = "water", .drops = "P_WATERING_FROM_CAN"});
}

// Plants thrive on it as on water.
void add_fertilizer_functions(room_item& bag) {
    add_pouring(bag, {.effect = "fertilizer_particles", .left = {{-26, 4}, 1},
                      .right = pouring_manner::spout{{23, 4}, 2}, .tilt = -100,
                      .turning = {"fertilizer_off", "fertilizer_on"}, .resting = "fertilizer_off",
                      .tilted = "fertilizer_on",
                      .sounds = {"seed_bag_seeds_out_1", "seed_bag_seeds_out_2", "seed_bag_seeds_out_3"},
                      .sound_after = 250, .sound_fade = 200, .mixes_sounds = true, .gives = "water",
                      .drops = "P_FERTILIZER"});
}

}  // namespace biologyroom
