#include "game/devtools/cheat_menu.hpp"

#include "engine/stage.hpp"
#include "game/devtools/cheat_rows.hpp"
#include "game/devtools/driver/object_records.hpp"
#include "game/devtools/load.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/minis/minis_data.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/visiting.hpp"

using engine::json;

namespace {

class the_cheat_menu : public visiting {
protected:
    the_cheat_menu() {
        tavrin_settings.debug = tavrin_settings.qd_debug = true;
        tavrin_settings.qd_debug_simulator_only = false;
        lib_popups::load();
        devtools::load();
        remember("hall", R"({"items": {}})");  // without its intro, which takes all touches
    }
    ~the_cheat_menu() override { tavrin_settings = {}, def_constants = {}, session = {}; }

    static cheat_menu& menu() { return *cheat_menu::menu; }
    static engine::point handle() { return menu().item("logo")->content_bounds().centre(); }
    static void tap_corners(std::initializer_list<int> corners, double pause = 300) {
        const engine::box screen = engine::screen::play_area();
        for (int corner : corners) {
            tap({corner == 0 || corner == 3 ? screen.x_min + 2 : screen.x_max - 2,
                 corner < 2 ? screen.y_min + 2 : screen.y_max - 2});
            run(pause);
        }
    }
    static bool is_open() { return menu().item("frame")->shown(); }
    static void open() {
        if (!is_open()) tap(handle()), run(1000);
    }
    static void press(const std::string& name) {
        open();
        ASSERT_TRUE(is_open());
        auto& button = *object_records::first(name);
        auto* above = button.parent();
        while (!dynamic_cast<engine::scroll_view*>(above)) above = above->parent();
        dynamic_cast<engine::scroll_view*>(above)->scroll_to({0, std::min(0.f, 100 - button.y)}, 0);
        run(1000);
        tap(button.content_bounds().centre());
    }
};

TEST_F(the_cheat_menu, shows_on_devices_after_a_round_of_taps_on_the_corners) {
    tavrin_settings.qd_debug_simulator_only = true;
    enter("scene_hall");
    EXPECT_FALSE(menu().handle_shown());
    tap(handle());
    run(1000);
    EXPECT_FALSE(is_open());
    for (const auto& [taps, pause] : {std::pair{std::initializer_list<int>{0, 1, 2}, 600.}, {{3, 0, 2, 1}, 300.}, {{0, 0, 1, 2, 3}, 300.}}) {
        tap_corners(taps, pause);
        run(600);
        EXPECT_FALSE(menu().handle_shown());
    }
    tap_corners({2, 1, 0, 3});
    EXPECT_TRUE(menu().handle_shown());
    tap(handle());
    run(1000);
    EXPECT_TRUE(is_open());
    drag(handle(), {handle().x + 60, handle().y});
    run(1000);
    EXPECT_FALSE(is_open());
}

TEST_F(the_cheat_menu, changes_the_game_on_the_spot) {
    const auto variable = [](const char* name) { return [name] { return engine::scenes::variable(name); }; };
    const auto pets = [](auto field) {
        return [field] {
            json all = json::array();
            for (int place = 1; place <= hatching_places::count; ++place)
                if (const auto pet = hatching_places::read(place)) all.push_back((*pet).*field);
            return all;
        };
    };
    struct effect {
        const char* row;
        std::function<json()> seen;
        json expected;
    };
    const effect effects[] = {
        {"debug_osd", [] { return tavrin_settings.debug_osd; }, true},
        {"debug_draw", [] { return tavrin_settings.debug_draw; }, true},
        {"toggle_zoom", [] { return object_records::first("debug_scaling") != nullptr; }, true},
        {"toggle_interface", [] { return lib_interface::interface->layers["buttons"]->visible; }, false},
        {"toggle_interface", [] { return lib_interface::interface->layers["buttons"]->visible; }, true},
        {"toggle_menu", [] { return menu().handle_shown(); }, false},
        {"toggle_menu", [] { return menu().handle_shown(); }, true},
        {"toggle_xmas", [] { return tavrin_settings.pack("christmas"); }, true},
        {"money_dec", lib_database::coins, 0},
        {"money_inc", lib_database::coins, 100},
        {"select_mini", variable("debug_selected_mini"), 1},
        {"delete_current_minis", pets(&minis_data::mini_id), json::array()},
        {"add_random_minis", pets(&minis_data::egg_hatched), {false, false, false}},
        {"hatch_minis", pets(&minis_data::duration), {0, 0, 0}},
        {"finish_all_mini_needs", pets(&minis_data::food), {3, 3, 3}},
        {"enable_mini_click", variable("debug_mini_click_buys"), true},
        {"fix_constants", [] { return def_constants.album_free_packet_time; }, 30},
        {"fix_constants", [] { return def_constants.album_free_packet_time; }, 86400},
        {"free_fish", variable("debug_fish_owned"), true},
        {"give_potions", [] { return lib_database::get_potions_qty("potion_18"); }, 99},
        {"skip_cooking", variable("debug_cooking_skipped"), true},
    };
    enter("scene_biologyroom");
    for (const auto& [row, seen, expected] : effects) {
        press(row);
        run(1000);
        EXPECT_EQ(seen(), expected) << row;
    }
}

TEST_F(the_cheat_menu, has_no_row_that_fails) {
    enter("scene_biologyroom");
    for (int time = 0; time < 2; ++time)    // switches go on and off again
        for (const list_button& row : cheat_rows()) {
            if (!row.action) continue;
            press(row.name);
            run(500);
            EXPECT_EQ(errors, std::vector<std::string>()) << row.name;
        }
    run(10000);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
