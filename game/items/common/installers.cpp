/*
 * Fills two groups of installers, which lead from a name to the function that sets up a room item.
 */
#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/bin.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/seats.hpp"
#include "game/items/common/window.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/room_item.hpp"

static void add_hide_or_show_for_christmas_functions(room_item& item) {
    // Both sides must agree: an item marked true is seen only with the pack on, one marked false
    // or not at all only with it off. This is decided once, when the installer runs.
    item.visible = tavrin_settings.pack("christmas") == item.properties.value("show_for_christmas", false);
}

void items::load_common() {
    // The names are strings of their own, so several may lead to one function, as both chairs and
    // both pillows do. This group is assigned as a whole, while the one below is only added to.
    installers("common") = {
        {"add_bin_functions", add_bin_functions},
        {"add_broom_container_functions", add_broom_container_functions},
        {"add_bucket_functions", add_bucket_functions},
        {"add_chair_mini_functions", add_chair_functions},
        {"add_color_chair_functions", add_chair_functions},
        {"add_color_pillow_functions", add_pillow_functions},
        {"add_dirt_functions", add_dirt_functions},
        {"add_pillow_functions", add_pillow_functions},
        {"add_toilet_broom_functions", add_toilet_broom_functions},
        {"add_window_functions", add_window_functions},
        {"add_xmas_light_right_functions", add_xmas_light_right_functions},
    };
    installers("").insert({
        {"add_ceiling_light_functions", add_ceiling_light_functions},
        {"add_hide_or_show_for_christmas_functions", add_hide_or_show_for_christmas_functions},
        {"add_multi_stack_insert_functions", add_multi_stack_insert_functions},
        {"add_wall_rotate_functions", add_wall_rotate_functions},
    });
}
