/*
 * Ties the names of the wardrobe's set-up functions to the functions that do the work;
 * add_bin_functions leads to the basket here, which swallows without the bounce.
 */
#include "game/items/common/bin.hpp"
#include "game/items/load.hpp"
#include "game/items/wardrobe/wardrobe.hpp"
#include "game/rooms/installers.hpp"

// A basket without a lid: it always takes clothes.
static void add_basket_functions(room_item& basket) {
    add_swallowing(basket, {.sound = "clothes_in_bin", .when_taken = false, .fall = 400, .bounces = false});
}

void items::load_wardrobe() {
    using namespace wardrobe;
    installers("wardrobe") = {
        {"add_bin_functions", add_basket_functions},
        {"add_clothes_functions", add_clothes_functions},
        {"add_shutter_functions", add_shutter_functions},
    };
}
