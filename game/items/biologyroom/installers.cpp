#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/common/ball.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/fridge_door.hpp"
#include "game/items/common/hint.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/room_item.hpp"

namespace {

void add_position_debug_functions(room_item& book) {       // a tap on it counts
    book.on_touch = [](const item_event&) {};
}

void add_map_functions(room_item& map) {                   // hints at the way to the pets' world
    map.on_touch = [&map](const item_event& event) { if (event.ended()) hint_at_button(map); };
}

}  // namespace

void items::load_biologyroom() {
    using namespace biologyroom;
    installers("biologyroom") = {
        {"add_ball_functions", [](room_item& ball) { add_ball(ball, "toy"); }},
        {"add_camera_functions", add_nothing},
        {"add_fertilizer_functions", add_fertilizer_functions},
        {"add_food_functions", add_food_functions},
        {"add_fridge_functions", [](room_item& fridge) { add_fridge_door(fridge, true); }},
        {"add_map_functions", add_map_functions},
        {"add_microscope_functions", add_microscope_functions},
        {"add_photo_functions", add_paper_functions},
        {"add_plant_functions", add_plant_functions},
        {"add_position_debug_functions", add_position_debug_functions},
        {"add_pot_functions", add_pot_functions},
        {"add_projection_screen_top_xmas_functions", add_projection_screen_top_xmas_functions},
        {"add_projection_screen_xmas_socks_functions", add_projection_screen_xmas_socks_functions},
        {"add_projector_background_functions", add_projector_background_functions},
        {"add_projector_functions", add_projector_functions},
        {"add_projector_screen_functions", add_projector_screen_functions},
        {"add_terrarium_functions", add_terrarium_functions},
        {"add_vegtables_functions", add_nothing},
        {"add_watering_can_functions", add_watering_can_functions},
    };
    lodgers("biologyroom") = {"minis/nursery"};
}
