#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/hall/hall.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

void items::load_cafeteria() {
    installers("cafeteria") = {
        {"add_bar_right_bin_functions", add_bar_right_bin_functions},
        {"add_bread_food_functions", add_bread_food_functions},
        {"add_cake_functions", add_cake_functions},
        {"add_cake_piece_functions", add_cake_piece_functions},
        {"add_cake_stand_functions", add_cake_stand_functions},
        {"add_clean_dirt_functions", add_clean_dirt_functions},
        {"add_color_round_table_functions", add_color_round_table_functions},
        {"add_dish_soap_functions", add_dish_soap_functions},
        {"add_food_bag_functions", add_food_bag_functions},
        {"add_gingerbread_bag_functions", add_gingerbread_bag_functions},
        {"add_milk_box_functions", add_milk_box_functions},
        {"add_oil_functions", add_oil_functions},
        {"add_paper_towel_functions", add_paper_towel_functions},
        {"add_plate_functions", add_plate_functions},
        {"add_sandwich_food_functions", add_sandwich_food_functions},
        {"add_serving_bar_functions", add_serving_bar_functions},
        {"add_soda_can_functions", add_soda_can_functions},
        {"add_toothpaste_functions", add_toothpaste_functions},
        {"add_towel_holder_functions", add_towel_holder_functions},
        {"add_washing_soap_functions", add_washing_soap_functions},
    };
}
