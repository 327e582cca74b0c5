/*
 * Fills the hall's table of installers, in which a function is found by its name as text, and the
 * hall's list of lodgers. The functions come partly from the hall itself and partly from the items
 * shared between rooms.
 */
#include "game/items/common/common.hpp"
#include "game/items/common/tear_off.hpp"
#include "game/items/hall/hall.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

// The using directive lets hall's own installers and the shared ones stand side by side without a
// prefix. A new installer needs its entry here as well as its declaration.
void items::load_hall() {
    using namespace hall;
    // The assignment replaces the whole table, so calling this again gives the same result, and
    // entries put under "hall" earlier are dropped. In one entry key and function differ:
    // add_paper_towel_functions runs the general add_torn_off_functions.
    installers("hall") = {
        {"add_bag_functions", add_bag_functions},
        {"add_bell_functions", add_bell_functions},
        {"add_broom_container_functions", add_broom_container_functions},
        {"add_bucket_functions", add_bucket_functions},
        {"add_cleaning_closet_functions", add_cleaning_closet_functions},
        {"add_copier_functions", add_copier_functions},
        {"add_diploma_functions", add_diploma_functions},
        {"add_dirt_functions", add_dirt_functions},
        {"add_door_back_functions", add_door_back_functions},
        {"add_door_front_functions", add_door_front_functions},
        {"add_door_functions", add_door_functions},
        {"add_door_toilet_functions", add_door_toilet_functions},
        {"add_doormat_functions", add_doormat_functions},
        {"add_fire_extinguisher_functions", add_fire_extinguisher_functions},
        {"add_fish_functions", add_fish_functions},
        {"add_floor_functions", add_floor_functions},
        {"add_flower_decoration_functions", add_flower_decoration_functions},
        {"add_mouse_hole_functions", add_mouse_hole_functions},
        {"add_paper_functions", add_paper_functions},
        {"add_paper_towel_functions", add_torn_off_functions},
        {"add_phone_functions", add_phone_functions},
        {"add_shreder_functions", add_shreder_functions},
        {"add_toilet_bin_functions", add_toilet_bin_functions},
        {"add_toilet_broom_functions", add_toilet_broom_functions},
        {"add_toilet_functions", add_toilet_functions},
        {"add_towel_holder_functions", add_towel_holder_functions},
        {"add_tv_functions", add_tv_functions},
        {"add_umbrella_stand_functions", add_umbrella_stand_functions},
        {"add_xmas_tree_functions", add_xmas_tree_functions},
    };
    lodgers("hall") = {"collections/aquarium"};
}
