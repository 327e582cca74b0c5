/*
 * Fills the art room's table, which leads from the name of an item function to the function
 * itself.
 */
#include "game/items/artroom/artroom.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

void items::load_artroom() {
    using namespace artroom;
    // The keys are plain strings and don't follow when a function is renamed, so a key must stay
    // as it is asked for. An item without behaviour of its own still has an entry, with
    // add_nothing.
    installers("artroom") = {
        {"add_banana_painting_functions", add_banana_painting_functions},
        {"add_brush_cup_functions", add_brush_cup_functions},
        {"add_brush_functions", add_brush_functions},
        {"add_clouds_functions", add_clouds_functions},
        {"add_colorbook_functions", add_colorbook_functions},
        {"add_cube_functions", add_cube_functions},
        {"add_fruit_desk_container_functions", add_fruit_desk_container_functions},
        {"add_painting_char_container_functions", add_nothing},
        {"add_painting_functions", add_painting_functions},
        {"add_palette_functions", add_palette_functions},
        {"add_scissors_functions", add_scissors_functions},
        {"add_sponge_functions", add_sponge_functions},
        {"add_stain_functions", add_stain_functions},
        {"add_statue_functions", add_statue_functions},
        {"add_tube_functions", add_tube_functions},
    };
}
