/*
 * Fills the table through which the cafeteria's installer names, which are plain strings, lead to
 * the functions that set up its items. load_cafeteria assigns the whole table under the key
 * "cafeteria" in one go, and no item is touched by that, because the functions are only named here
 * and not called. Some names share a function or differ from the one they lead to, so a lookup has
 * to match the string and not the C++ name.
 */
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/sink.hpp"
#include "game/items/common/tear_off.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

// The using directive stays inside the body, so the table can name functions of the namespace
// cafeteria without a prefix and the rest of the file isn't affected.
void items::load_cafeteria() {
    using namespace cafeteria;
    // Three names lead to add_serving_bar_functions, and paper and paper towels share
    // add_torn_off_functions. The two similar bin entries aren't interchangeable:
    // add_bin_functions sets up the object that owns all three bins, add_sorting_bin_functions
    // only one of the three, which finds that owner through the room.
    installers("cafeteria") = {
        {"add_bar_front_functions", add_serving_bar_functions},
        {"add_bar_left_functions", add_serving_bar_functions},
        {"add_bar_right_bin_functions", add_bar_right_bin_functions},
        {"add_bathroom_container_functions", add_bathroom_container_functions},
        {"add_bin_functions", add_sorting_bins_functions},
        {"add_bread_food_functions", add_bread_food_functions},
        {"add_cake_functions", add_cake_functions},
        {"add_cake_piece_functions", add_cake_piece_functions},
        {"add_cake_stand_functions", add_cake_stand_functions},
        {"add_clean_dirt_functions", add_clean_dirt_functions},
        {"add_clock_functions", add_cafeteria_clock_functions},
        {"add_coin_bowl_functions", add_coin_bowl_functions},
        {"add_coin_functions", add_coin_functions},
        {"add_color_round_table_functions", add_color_round_table_functions},
        {"add_cup_functions", add_cup_functions},
        {"add_dish_soap_functions", add_dish_soap_functions},
        {"add_food_bag_functions", add_food_bag_functions},
        {"add_fridge_functions", add_fridge_functions},
        {"add_fridge_ice_functions", add_fridge_ice_functions},
        {"add_gingerbread_bag_functions", add_gingerbread_bag_functions},
        {"add_glass_functions", add_glass_functions},
        {"add_milk_box_functions", add_milk_box_functions},
        {"add_oil_functions", add_oil_functions},
        {"add_pan_functions", add_pan_functions},
        {"add_paper_box_functions", add_paper_box_functions},
        {"add_paper_functions", add_torn_off_functions},
        {"add_paper_towel_functions", add_torn_off_functions},
        {"add_plate_functions", add_plate_functions},
        {"add_sandwich_food_functions", add_sandwich_food_functions},
        {"add_serving_bar_functions", add_serving_bar_functions},
        {"add_sink_functions", add_sink_functions},
        {"add_soda_can_functions", add_soda_can_functions},
        {"add_sorting_bin_functions", add_sorting_bin_functions},
        {"add_stove_functions", add_stove_functions},
        {"add_toothbrush_functions", add_toothbrush_functions},
        {"add_toothpaste_functions", add_toothpaste_functions},
        {"add_towel_holder_functions", add_towel_holder_functions},
        {"add_tv_functions", add_cafeteria_tv_functions},
        {"add_vending_food_functions", add_vending_food_functions},
        {"add_vending_machine_functions", add_vending_machine_functions},
        {"add_washing_soap_functions", add_washing_soap_functions},
        {"add_water_cooler_functions", add_water_cooler_functions},
    };
}
