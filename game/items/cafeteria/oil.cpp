/*
 * Chooses from the item's properties how it pours: the effect, the spout and the sounds.
 */
#include "game/items/common/pouring.hpp"
#include "game/rooms/room_item.hpp"

// Bottles of oil and sauce, and shakers of salt and spices.
void add_oil_functions(room_item& bottle) {
    // The variant within the chosen effect; 1 if the table names none.
    const int kind = bottle.properties.value("particle_id", 1);
    // Whatever isn't "oil" is shaken like salt, also an item without a particle_type.
    if (bottle.properties.value("particle_type", "") == "oil")
        add_pouring(bottle, {.effect = "oil_particles", .id = kind, .spout = {-18, 3},
                             .sounds = {"dressing_spill_1", "dressing_spill_2", "dressing_spill_3"}});
    else
        add_pouring(bottle, {.effect = "salt_particles", .id = kind, .spout = {-14, 0},
                             .sounds = {"salt_pepper_shaking_1", "salt_pepper_shaking_2"}});
}
