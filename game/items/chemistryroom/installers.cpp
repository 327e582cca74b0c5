#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/sink.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

void items::load_chemistryroom() {
    using namespace chemistryroom;
    installers("chemistryroom") = {
        {"add_balance_scale_functions", add_balance_scale_functions},
        {"add_basket_ingredients_functions", add_basket_ingredients_functions},
        {"add_changing_tube_functions", add_changing_tube_functions},
        {"add_closet_ingredients_functions", add_closet_ingredients_functions},
        {"add_cooking_set_functions", add_cooking_set_functions},
        {"add_debug_potions_menu_functions", add_debug_potions_menu_functions},
        {"add_device_functions", add_device_functions},
        {"add_digital_clock_functions", add_digital_clock_functions},
        {"add_eatable_potion_functions", add_eatable_potion_functions},
        {"add_experimental_tank_functions", add_experimental_tank_functions},
        {"add_left_container_functions", add_left_container_functions},
        {"add_left_floor_container_functions", add_left_floor_container_functions},
        {"add_objects_on_red_table_mini_functions", add_objects_on_red_table_mini_functions},
        {"add_potato_functions", add_potato_functions},
        {"add_potions_functions", add_potions_functions},
        {"add_scale_functions", add_scale_functions},
        {"add_sink_functions", add_sink_functions},
        {"add_table_potion_functions", add_table_potion_functions},
        {"add_xmas_light_right_functions", add_xmas_light_right_functions},
    };
}
