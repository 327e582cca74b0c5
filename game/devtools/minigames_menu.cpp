/*
 * Lays out a cover, a title, a scrolling list of buttons that lead to scenes, and a button for
 * leaving to the hall. The cover is added first so that it lies behind the rest.
 */
#include "game/devtools/minigames_menu.hpp"

#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/devtools/button_list.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/tavrin_settings.hpp"

minigames_menu::minigames_menu() {
    constexpr float button_width = 150, top = 90, bottom = 20;
    const engine::box screen = engine::screen::play_area();
    // The list gets what the margins leave: a play area 320 high gives 320 - 90 - 20 = 210.
    const float middle = screen.centre().x, height = screen.height() - top - bottom;

    add<screen_cover>().tint = {0, 1, 1};
    auto& title = add<engine::text>(engine::upper_case(tavrin_settings.appName) + " MINIGAMES",
                                    engine::text_style{.size = 18, .tint = {0, 0, 0}});
    title.x = middle, title.y = screen.y_min + 50;

    auto& list = add<engine::scroll_view>(engine::scroll_view_params{.width = button_width + 2, .height = height});
    // The position is that of the list's middle. With a height of 210 it is 90 + 105 = 195 below
    // the top edge, so the list spans 90 to 300 and 20 stay free beneath it.
    list.x = middle, list.y = screen.y_min + top + height / 2;
    add_buttons(list, {leading_to("scene_artroom_mg1", "Fruits"), leading_to("scene_artroom_mg2", "Drawing"),
                       leading_to("scene_artroom_mg3", "Coloring"), leading_to("scene_classroom_mg1", "Geometry"),
                       leading_to("scene_classroom_mg2", "Math"), leading_to("scene_classroom_mg3", "Alphabet"),
                       leading_to("scene_classroom_mg4", "Writing"), leading_to("scene_musicroom_mg1", "Piano")},
                {.fill = {1, 1, 1}, .ink = {0, 0.3f, 0.4f}, .columns = 1, .width = button_width, .height = 26, .text_size = 12});
    add_leave_button(*this, {.room = "scene_hall"});
}
