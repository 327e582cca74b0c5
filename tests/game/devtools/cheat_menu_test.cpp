/*
 * Works the cheat menu as a finger would and checks what each row does to the running game. The
 * fixture switches the debug settings on, finds a row by its name, scrolls it into reach and taps
 * it; the tests then read settings, scene variables, saved data or the stage. The same helpers go
 * on into the tools that the menu opens and into the panels of the ad networks, whose plug-ins are
 * replaced by scripted ones. Settings, constants and session are global, so they are loaded before
 * and emptied after each test.
 */
#include "game/devtools/cheat_menu.hpp"

#include "engine/device.hpp"
#include "engine/display/physics_outlines.hpp"
#include "engine/stage.hpp"
#include "game/devtools/cheat_rows.hpp"
#include "game/devtools/driver/object_records.hpp"
#include "game/devtools/load.hpp"
#include "game/devtools/network_panel.hpp"
#include "game/devtools/profiling.hpp"
#include "game/devtools/simulated_ads.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/lib_ads/load.hpp"
#include "game/minis/minis_data.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/scripted_plugin.hpp"
#include "tests/game/visiting.hpp"

using engine::json;

namespace {

class the_cheat_menu : public visiting {
protected:
    the_cheat_menu() {
        load_settings({.store = "play"}), load_constants();
        tavrin_settings.debug = tavrin_settings.qd_debug = true;
        // The handle is then there from the start. The test of the corner taps sets it back to
        // true.
        tavrin_settings.qd_debug_simulator_only = false;
        simulated_ads::load_simulated_ads(true, false);  // which another test may have switched on
        lib_popups::load();
        devtools::load();
        lib_ads::load();
        services::lib_ads.load();
        remember("hall", R"({"items": {}})");  // without its intro, which takes all touches
    }
    ~the_cheat_menu() override { tavrin_settings = {}, def_constants = {}, session = {}; }

    static cheat_menu& menu() { return *cheat_menu::menu; }
    // Taken anew at each call, since the logo moves when the panel is dragged.
    static engine::point handle() { return menu().item("logo")->content_bounds().centre(); }
    // Corners are numbered round the screen: 0 at x_min and y_min, 1 at x_max and y_min, 2 at
    // x_max and y_max, 3 at x_min and y_max. Each tap lands 2 points inside, and the pause runs
    // after each of them, the last included.
    static void tap_corners(const std::vector<int>& corners, double pause = 300) {
        const engine::box screen = engine::screen::play_area();
        for (int corner : corners) {
            tap({corner == 0 || corner == 3 ? screen.x_min + 2 : screen.x_max - 2,
                 corner < 2 ? screen.y_min + 2 : screen.y_max - 2});
            run(pause);
        }
    }
    static bool is_open(const side_panel& panel = menu()) { return panel.item("frame")->shown(); }
    // Can be called at any time: an open menu is left as it is, and a closed one gets time to
    // slide in.
    static void open() {
        if (!is_open()) menu().show(true), run(1000);
    }

    // What can be tapped in the lists of a panel or scene.
    static std::vector<engine::ref<engine::display_object>> buttons(const engine::display_object& in) {
        std::vector<engine::ref<engine::display_object>> all;
        // Goes down through the parts until it meets a list, and takes only those direct children
        // of the list that have a touch handler. Lines without one, such as a mere label, are left
        // out.
        in.each_part([&](engine::display_object& part) {
            if (auto* list = dynamic_cast<engine::scroll_view*>(&part)) {
                for (const auto& button : list->content().children())
                    if (button->touch) all.push_back(*button);
            } else {
                for (auto& button : buttons(part)) all.push_back(button);
            }
        });
        return all;
    }
    static void press(engine::display_object& button) {
        // The button must lie in a list, at whatever depth: the loop climbs until it finds one and
        // has no other end.
        engine::group* above = button.parent();
        while (!dynamic_cast<engine::scroll_view*>(above)) above = above->parent();
        // Brings the button to 100 below the top of the list. One at y 500 needs a scroll to -400;
        // one at y 40 would need +60, which is cut to 0 because the list can't go above its start.
        dynamic_cast<engine::scroll_view*>(above)->scroll_to({0, std::min(0.f, 100 - button.y)}, 0);
        run(1000);
        tap(button.content_bounds().centre());
    }
    // Opens the menu if need be and presses the first row of that name. It returns right after the
    // press, as an action may change the list that is being walked.
    static void press(std::string_view name) {
        open();
        ASSERT_TRUE(is_open());
        for (auto& button : buttons(menu()))
            if (button->name == name) return press(*button);
        FAIL() << "no button " << name;
    }
    // Searches in depth and answers the first object of that kind, or null. each_part can't be
    // stopped, so the parts after a find are passed over.
    static engine::display_object* find(std::string_view kind, const engine::display_object& in = engine::stage()) {
        engine::display_object* found = nullptr;
        in.each_part([&](engine::display_object& part) {
            if (!found) found = part.kind() == kind ? &part : find(kind, part);
        });
        return found;
    }
};

TEST_F(the_cheat_menu, shows_on_devices_after_a_round_of_taps_on_the_corners) {
    tavrin_settings.qd_debug_simulator_only = true;
    enter("scene_hall");
    EXPECT_FALSE(menu().handle_shown());
    // The handle is hidden, and a tap on its place must not open the menu either.
    tap(handle());
    run(1000);
    EXPECT_FALSE(is_open());
    // Three rounds that don't count: one with a corner missing, one that crosses from 0 to 2, and
    // one that taps the first corner twice.
    for (const auto& [taps, pause] : {std::pair{std::vector{0, 1, 2}, 600.}, {{3, 0, 2, 1}, 300.}, {{0, 0, 1, 2, 3}, 300.}}) {
        tap_corners(taps, pause);
        // Keeps the rounds apart. Without the pause, 0, 1, 2 and the 3 that begins the next one
        // would make a full round.
        run(600);
        EXPECT_FALSE(menu().handle_shown());
    }
    // Round the other way and from another corner, which counts as well.
    tap_corners({2, 1, 0, 3});
    EXPECT_TRUE(menu().handle_shown());
    tap(handle());
    run(1000);
    EXPECT_TRUE(is_open());
    // The handle serves both ways: a tap opens the panel, and a drag of 60 to the side closes it.
    drag(handle(), {handle().x + 60, handle().y});
    run(1000);
    EXPECT_FALSE(is_open());
}

TEST_F(the_cheat_menu, changes_the_game_on_the_spot) {
    // Answers a function and not a value, because the variable is to be read after the row was
    // pressed.
    const auto variable = [](const char* name) { return [name] { return engine::scenes::variable(name); }; };
    // Reads one field of each pet, given as a pointer to member. Empty places are skipped, so an
    // empty array means that there are no pets.
    const auto pets = [](auto field) {
        return [field] {
            json all = json::array();
            for (int place = 1; place <= hatching_places::count; ++place)
                if (const auto pet = hatching_places::read(place)) all.push_back((*pet).*field);
            return all;
        };
    };
    // A row to press, a way to look at the game afterwards, and what should be seen there.
    struct effect {
        const char* row;
        std::function<json()> seen;
        json expected;
    };
    // The order counts, since each row finds what the ones before have left. Switches stand twice
    // to go on and off again, money_inc reaches 100 only because money_dec has come to 0, and the
    // pets are deleted first so that exactly three new ones can be hatched and then fed. Likewise
    // fix_constants gives 30 at the first press and 86400 at the second.
    const effect effects[] = {
        {"debug_osd", [] { return tavrin_settings.debug_osd; }, true},
        {"debug_draw", [] { return tavrin_settings.debug_draw; }, true},
        {"profiling", profiling::running, true},
        {"profiling", [] { return engine::files::read(engine::files::folder::documents, profiling::report_file)
                                      .value_or("").find("each frame") != std::string::npos; }, true},
        {"more_games_carousel", [] { return find("more_games_carousel") != nullptr; }, true},
        {"more_games_carousel", [] { return find("more_games_carousel") != nullptr; }, false},
        {"draw_mode", [] { return engine::physics_outlines::drawn; }, true},
        {"draw_mode", [] { return engine::physics_outlines::drawn; }, false},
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
        {"load_simulated_ads", simulated_ads::loaded, true},
        {"fix_constants", [] { return def_constants.album_free_packet_time; }, 30},
        {"fix_constants", [] { return def_constants.album_free_packet_time; }, 86400},
        {"free_fish", variable("debug_fish_owned"), true},
        {"give_potions", [] { return lib_database::get_potions_qty("potion_18"); }, 99},
        {"skip_cooking", variable("debug_cooking_skipped"), true},
    };
    engine::device::start("en", true, true);          // a desktop, where it can be measured
    enter("scene_biologyroom");
    for (const auto& [row, seen, expected] : effects) {
        // Opens the menu by itself, so it also works while toggle_menu has hidden the handle.
        press(row);
        run(1000);
        EXPECT_EQ(seen(), expected) << row;
    }
}

TEST_F(the_cheat_menu, hides_every_control_for_clean_pictures) {
    enter("scene_biologyroom");
    press("toggle_interface");
    run(1000);
    EXPECT_FALSE(menu().handle_shown());
    EXPECT_FALSE(object_records::first("button_coin")->shown()) << "the price of a rented box";
    // The switch must outlast a change of scene and reach controls that didn't exist when it was
    // pressed.
    enter("scene_character_test");
    EXPECT_FALSE(object_records::first("back_button")->shown()) << "of a scene that is opened later";
    press("toggle_interface");
    // One more press undoes it, at once and in the new scene.
    EXPECT_TRUE(object_records::first("back_button")->shown());
}

TEST_F(the_cheat_menu, has_no_button_that_fails) {
    enter("scene_biologyroom");
    for (int time = 0; time < 2; ++time)    // switches go on and off again
        for (const list_button& row : cheat_rows()) {
            // Rows without an action have nothing to press.
            if (!row.action) continue;
            press(row.name);
            run(500);
            if (engine::device::alert_shown()) engine::device::answer_alert(1);  // else it takes the next touches
            // Checked after each press, so the first failure names the row that caused it. The
            // list is never emptied, and the rows after it fail too.
            EXPECT_EQ(errors, std::vector<std::string>()) << row.name;
        }
}

TEST_F(the_cheat_menu, leads_to_tools_without_a_button_that_fails) {
    enter("scene_hall");
    // The name of the row, and the kind of object that should then be on the stage; for the scenes
    // the two differ.
    for (const auto& [row, tool] : {std::pair{"ads_panel", "ads_panel"}, {"object_browser", "object_browser"}, {"icon_panel", "icon_panel"},
                                    {"scene_character_test", "character_test"}, {"scene_minigames", "minigames_menu"}}) {
        press(row);
        run(3000);
        // Held as a reference that the loop tests before each round, as a button may close the
        // tool it belongs to.
        const engine::ref shown(find(tool));
        ASSERT_TRUE(shown) << tool;
        // The buttons are gathered again in each round, because a press can change the list. At
        // most 70 are tried, which bounds the time for a long one.
        for (std::size_t i = 0; shown && i < std::min<std::size_t>(buttons(*shown).size(), 70); ++i) {
            press(*buttons(*shown)[i]);
            run(500);
            EXPECT_EQ(errors, std::vector<std::string>()) << tool << " " << i;
        }
    }
}

// Every network's own buttons, each with the calls that its plug-in then hears.
TEST_F(the_cheat_menu, asks_each_ad_network_for_what_only_that_one_can) {
    load_settings({.store = "play", .debug = true, .set = {{"qd_debug_simulator_only", "false"}, {"kardonEnterprise", "true"}}});
    enter("scene_hall");
    network_panel& panel = engine::create<network_panel>(*lib_ads::mediator());
    // Hides the fixture's press(), which would open the cheat menu and search there. This one
    // looks only in the panel made above, and a missing button is noted without ending the test.
    const auto press = [&](const std::string& name) {
        for (auto& button : buttons(panel))
            if (button->name == name) return the_cheat_menu::press(*button);
        ADD_FAILURE() << "no button " << name;
    };
    panel.show(true);
    run(1000);
    // The rows come from the data, so a network that is added there is tried without a change
    // here.
    for (const auto& [provider, rows] : engine::files::data("data/ads/test_panels.json").items()) {
        const json network = engine::files::data("data/ads/networks.json").at("networks").at(provider);
        // The plug-in's name is the network's own entry or, without one, the common prefix and the
        // provider. The scripted plug-in takes that name before the network is pressed, so it
        // hears the calls from the start.
        auto& plugin = scripted_plugin::provide(network.value("plugin", "plugin.tavrin.lib_ads." + provider));
        plugin.missing.clear();
        press(provider);
        for (const json& row : rows) {
            // Only the calls of this row are to be counted.
            plugin.calls.clear();
            press(row.at("label"));
            run(200);
            for (const json& call : row.value("calls", json::array())) {
                // A call is a list of words with the operation in front. If sid, pid or tid is
                // among them, the plug-in must not hear that operation at all; otherwise it must
                // hear it exactly once.
                const bool lacks_ids = std::ranges::any_of(call, [](const std::string& value) { return value == "sid" || value == "pid" || value == "tid"; });
                EXPECT_EQ(std::ranges::count(plugin.calls, call.front().get<std::string>(), &scripted_plugin::call_record::operation), lacks_ids ? 0 : 1)
                    << provider << ' ' << row;
            }
        }
        // Takes the scripted plug-in away again, under the same name.
        plugins::provide(network.value("plugin", "plugin.tavrin.lib_ads." + provider), nullptr);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(the_cheat_menu, leads_to_each_ad_network) {
    tavrin_settings.force_simulated_ads = true;
    enter("scene_hall");
    press("ads_panel");
    run(1000);
    // Presses a button in a panel that is already on the stage and says whether there was one.
    // Unlike press(), a missing button is no failure here, so its absence can be tested too.
    const auto press_in = [](const char* panel, const char* name) {
        for (auto& button : buttons(*find(panel)))
            if (button->name == name) return press(*button), true;
        return false;
    };
    // From the panel of all ads to that of the networks, and from there to a single one. Each step
    // needs the panel that the step before has opened, so a miss ends the test.
    ASSERT_TRUE(press_in("ads_panel", "network_panel"));
    run(1000);
    ASSERT_TRUE(press_in("network_panel", "unityads"));
    EXPECT_FALSE(press_in("network_panel", "load_banner"));  // it has none
    ASSERT_TRUE(press_in("network_panel", "load_rewarded_video"));
    // The simulated video needs this time to load before it can be shown.
    run(2500);
    ASSERT_TRUE(press_in("network_panel", "show_rewarded_video"));
    EXPECT_TRUE(find("simulated_creative"));
}

}  // namespace
