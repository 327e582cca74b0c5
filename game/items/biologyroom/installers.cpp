#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/room_item.hpp"

void add_position_debug_functions(room_item& book) {
    book.on_touch = [](const item_event&) {};
}

void items::load_biologyroom() {
    installers("biologyroom") = {
        {"add_fertilizer_functions", add_fertilizer_functions},
        {"add_plant_functions", add_plant_functions},
        {"add_position_debug_functions", add_position_debug_functions},
        {"add_pot_functions", add_pot_functions},
        {"add_projection_screen_top_xmas_functions", add_projection_screen_top_xmas_functions},
        {"add_projection_screen_xmas_socks_functions", add_projection_screen_xmas_socks_functions},
        {"add_projector_background_functions", add_projector_background_functions},
        {"add_projector_functions", add_projector_functions},
        {"add_projector_screen_functions", add_projector_screen_functions},
        {"add_terrarium_functions", add_terrarium_functions},
        {"add_watering_can_functions", add_watering_can_functions},
    };
}
