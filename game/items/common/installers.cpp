#include "game/items/common/bin.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/seats.hpp"
#include "game/items/common/window.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

void items::load_common() {
    installers("common") = {
        {"add_bin_functions", add_bin_functions},
        {"add_color_chair_functions", add_chair_functions},
        {"add_chair_mini_functions", add_chair_functions},
        {"add_color_pillow_functions", add_pillow_functions},
        {"add_window_functions", add_window_functions},
        {"add_xmas_light_right_functions", add_xmas_light_right_functions},
    };
    installers("").insert({
        {"add_ceiling_light_functions", add_ceiling_light_functions},
        {"add_multi_stack_insert_functions", add_multi_stack_insert_functions},
        {"add_wall_rotate_functions", add_wall_rotate_functions},
    });
}
