/*
 * Ties the names of the classroom's installers to the functions that set its items going. A
 * function gets its room_item and hangs its behaviour on it, so this table is the one place here
 * where names and code meet.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/seats.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

// It belongs to items, not to classroom; the using inside lets the table do without prefixes.
void items::load_classroom() {
    using namespace classroom;
    // Key and function share their name, but for the school desk, which is given the functions of
    // a chair. A new item needs its own line here, and a key that is changed no longer matches
    // those who ask for the old one.
    installers("classroom") = {
        {"add_abacus_functions", add_abacus_functions},
        {"add_balloon_functions", add_balloon_functions},
        {"add_bookshelf_functions", add_bookshelf_functions},
        {"add_chalk_board_functions", add_chalk_board_functions},
        {"add_chalk_functions", add_chalk_functions},
        {"add_chalk_tray_functions", add_chalk_tray_functions},
        {"add_chemistry_functions", add_chemistry_functions},
        {"add_clock_functions", add_clock_functions},
        {"add_computer_functions", add_computer_functions},
        {"add_ficus_functions", add_ficus_functions},
        {"add_geometry_functions", add_geometry_functions},
        {"add_globe_functions", add_globe_functions},
        {"add_light_switch_functions", add_light_switch_functions},
        {"add_microscope_functions", add_microscope_functions},
        {"add_pet_food_functions", add_pet_food_functions},
        {"add_sandbox_functions", add_sandbox_functions},
        {"add_school_desk_functions", add_chair_functions},
        {"add_snowglobe_functions", add_snowglobe_functions},
        {"add_space_functions", add_space_functions},
        {"add_sponge_functions", add_sponge_functions},
        {"add_stick_bug_functions", add_stick_bug_functions},
        {"add_sticker_functions", add_sticker_functions},
        {"add_stickers_board_functions", add_stickers_board_functions},
        {"add_terrarium_functions", add_terrarium_functions},
        {"add_toybox_functions", add_toybox_functions},
        {"add_watering_can_functions", add_watering_can_functions},
    };
}
