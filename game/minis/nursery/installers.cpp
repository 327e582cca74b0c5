/*
 * Ties the names of the nursery's items to the functions that give those items their behaviour.
 * The names are plain strings, so a changed function name here doesn't change the key it is found
 * by.
 */
#include "game/minis/load.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/installers.hpp"

void minis::load_nursery() {
    using namespace nursery;
    // The whole table is assigned at once, replacing what stood under this key. Two of its names,
    // for the beauty basket and the toybox, lead to the same add_rental_box_functions.
    installers("minis/nursery") = {
        {"add_baby_bottle_functions", add_baby_bottle_functions},
        {"add_balloon_functions", add_balloon_functions},
        {"add_beauty1_functions", add_beauty1_functions},
        {"add_beauty5_functions", add_beauty5_functions},
        {"add_beauty6_functions", add_beauty6_functions},
        {"add_beauty_basket_functions", add_rental_box_functions},
        {"add_beauty_parfume_functions", add_beauty_parfume_functions},
        {"add_biology_cream_functions", add_biology_cream_functions},
        {"add_biology_potion_functions", add_biology_potion_functions},
        {"add_chair_mini_with_potion_functions", add_chair_mini_with_potion_functions},
        {"add_cold_pad_functions", add_cold_pad_functions},
        {"add_grooming_functions", add_grooming_functions},
        {"add_heating_pad_functions", add_heating_pad_functions},
        {"add_incubator_functions", add_incubator_functions},
        {"add_thermometer_functions", add_thermometer_functions},
        {"add_toy_bubble_functions", add_toy_bubble_functions},
        {"add_toy_functions", add_toy_functions},
        {"add_toybox_functions", add_rental_box_functions},
    };
    // Adds one entry by index and leaves the others of that table as they are.
    installers("")["add_rental_box_functions"] = add_rental_box_functions;
}
