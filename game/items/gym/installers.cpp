/*
 * Fills the table that leads from an installer's name to the function that brings a thing of the
 * yard to life. Most entries point to functions of this namespace; benches borrow the common
 * chair, and two names are mapped to add_nothing because they need no behaviour here.
 */
#include "game/items/common/seats.hpp"
#include "game/items/gym/gym.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

void items::load_gym() {
    using namespace gym;
    // The assignment replaces whatever the table for "gym" held before. Keys are plain strings
    // that the compiler cannot check, so their spelling has to match the name that is looked up,
    // even where the function is called otherwise, as with the watering can. A new installer needs
    // its declaration in gym.hpp and a line here.
    installers("gym") = {
        {"add_acron_functions", add_nothing},
        {"add_ball_functions", add_ball_functions},
        {"add_basket_table_functions", add_basket_table_functions},
        {"add_bench_seat_functions", add_chair_functions},
        {"add_board_functions", add_board_functions},
        {"add_bush_particles_functions", add_bush_particles_functions},
        {"add_cars_functions", add_cars_functions},
        {"add_clouds_functions", add_clouds_functions},
        {"add_door_fence_functions", add_door_fence_functions},
        {"add_front_bush_functions", add_front_bush_functions},
        {"add_front_bush_left_functions", add_front_bush_left_functions},
        {"add_front_bush_right_functions", add_front_bush_right_functions},
        {"add_front_particles_functions", add_front_particles_functions},
        {"add_growing_plant_functions", add_growing_plant_functions},
        {"add_mole_functions", add_mole_functions},
        {"add_oak_tree_functions", add_oak_tree_functions},
        {"add_oak_tree_obstacle_functions", add_oak_tree_obstacle_functions},
        {"add_outline_functions", add_outline_functions},
        {"add_pear_functions", add_nothing},
        {"add_pear_tree_functions", add_pear_tree_functions},
        {"add_playground_spot_functions", add_playground_spot_functions},
        {"add_pony_functions", add_pony_functions},
        {"add_school_door_functions", add_school_door_functions},
        {"add_seesaw_functions", add_seesaw_functions},
        {"add_seesaw_seat_functions", add_seesaw_seat_functions},
        {"add_slide_functions", add_slide_functions},
        {"add_slower_pos_slide_functions", add_slower_pos_slide_functions},
        {"add_snail_functions", add_snail_functions},
        {"add_watering_can_functions", add_yard_can_functions},
        {"add_whistle_functions", add_whistle_functions},
    };
}
