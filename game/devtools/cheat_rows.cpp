/*
 * Holds the table behind the cheat menu, and the functions for rows that need more than a single
 * call. A press changes settings or the database directly, or it speaks to the running game:
 * through scene variables, which can be read later too, and through events, which reach those who
 * listen at that moment. Where a function returns a text, the button is renamed to it, which is
 * how several rows show their state. Other panels open in the menu's place.
 */
#include "game/devtools/cheat_rows.hpp"

#include "engine/display/physics_outlines.hpp"
#include "engine/event_listeners.hpp"
#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/devtools/ads_panel.hpp"
#include "game/devtools/cheat_menu.hpp"
#include "game/devtools/cheats.hpp"
#include "game/devtools/debug_tools.hpp"
#include "game/devtools/icon_panel.hpp"
#include "game/devtools/object_browser.hpp"
#include "game/devtools/profiling.hpp"
#include "game/devtools/screen_marks.hpp"
#include "game/devtools/simulated_ads.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/developer_mail.hpp"
#include "game/lib_ads/load.hpp"
#include "game/popups/popup_test_menu.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/services/lib_remote_config.hpp"
#include "game/services/promotion/lib_crosspromo_v3.hpp"
#include "game/ui/lib_interface.hpp"

namespace {

void flip(bool& flag) { flag = !flag; }

// Scene variables that whom they concern reads in debug builds.
bool flip(std::string_view variable) {
    // A variable that was never set isn't true either, so the first flip turns it on. The new
    // value is returned for rows that choose their label by it.
    const bool on = engine::scenes::variable(variable) != true;
    engine::scenes::set_variable(variable, on);
    return on;
}

void toggle_zoom() {
    flip(def_constants.debug_scaling);
    // The flag alone is enough outside a room; a room that is already open has to be told.
    if (room_scene* room = rooms::current()) room->show_debug_scaling();
}

void toggle_interface() {
    auto& hud = lib_interface::interface;
    // Without a HUD the buttons count as hidden, so the result is true. With one, it is the
    // opposite of what the layer shows now.
    const bool visible = !hud || !hud->layers["buttons"]->visible;
    if (hud) hud->layers["buttons"]->visible = visible;
    // The variable keeps the choice for whoever asks later, and the event tells those who are
    // there already. Both carry the same value.
    engine::scenes::set_variable("dbg_interface_visibility", visible);
    engine::events::dispatch({"dbg_event", {{"interface_visibility", visible}}});
}

// Its handle can be touched all the same.
void toggle_menu() {
    // Sends the opposite of the handle's present state. The menu itself isn't changed here, only
    // told through the event.
    engine::events::dispatch({"dbg_event_menu", {{"interface_visibility", !cheat_menu::menu->handle_shown()}}});
}

std::string select_mini() {
    const engine::json before = engine::scenes::variable("debug_selected_mini");
    // Goes round 1, 2, 3 and back to 1: from 3 it is 3 % 3 + 1 = 1. Before the first press there
    // is no number, and it starts with 1. There is no way back to the "ALL" of the first label.
    const int selected = before.is_number() ? before.get<int>() % 3 + 1 : 1;
    engine::scenes::set_variable("debug_selected_mini", selected);
    return "Selected mini: " + std::to_string(selected);
}

// Without an illness the second field is left out altogether. The cold need sends type 1 with
// illness 1, while the food need sends type 3 alone. The row for a random need sends -1.
void force_need(int type, int illness = 0) {
    engine::json fields = {{"type_of_need", type}};
    if (illness) fields["type_of_medical_need"] = illness;
    engine::events::dispatch({"debug_force_mini_needs", std::move(fields)});
}

remote_config_request& remote_config() {
    // Made at the first use and kept for the rest of the run, so that the mode chosen by one row
    // still holds when another row fetches the config.
    static remote_config_request request;
    return request;
}

// The maker's, or a developer's own.
std::string change_config_server() {
    // Any mode other than "local" changes to "local". The label is then read back from the
    // request, so it tells what is in force.
    remote_config().set_mode(remote_config().mode() == "local" ? "remote" : "local");
    return "Config: " + remote_config().mode();
}

std::string toggle_simulated_ads() {
    // Asked again after the call, so the label follows what really happened: if loading fails to
    // take hold, the button goes on offering to load.
    simulated_ads::load_simulated_ads(true, !simulated_ads::loaded());
    return simulated_ads::loaded() ? "Unload sim ads" : "Load sim ads";
}

// It lies below the menu, which closes it again.
void toggle_carousel() {
    // The reference is kept between presses. While it points to a carousel, a press closes that
    // one; once it is empty, a press makes a new one.
    static engine::ref<more_games_carousel> shown;
    if (shown) return shown->close();
    shown = lib_crosspromo_v3::new_carousel();
    // Both need the same parent for this order, so the carousel goes into the menu's own.
    cheat_menu::menu->parent()->insert(*shown, cheat_menu::menu.get());
    cheat_menu::menu->show(false);
}

// Like leading_to(), but the menu is folded away first, since it isn't part of the scene and would
// stay open over the next one.
list_button leaving_for(const std::string& scene, const std::string& label) {
    list_button row = leading_to(scene, label);
    // The old action is copied into the new one before it is replaced. The new one returns
    // nothing, so the label stays as it is.
    row.action = [go = row.action] { cheat_menu::menu->show(false), go(); };
    return row;
}

std::string toggle_profiling() {
    // The state is read anew for the label, which names what the next press will do.
    profiling::start(!profiling::running());
    return profiling::running() ? "Stop profiling" : "Profiling";
}

}  // namespace

// The table is built at the first call and shared from then on, so the reference stays good and
// callers must not expect fresh labels in it: a renamed button changes only itself.
const std::vector<list_button>& cheat_rows() {
    static const list_button line_end{};
    // The first call comes from the menu's constructor, before cheat_menu::menu is set. So the
    // rows may use that pointer only within their actions, which run at a press, and not while the
    // table is being built. The same goes for the mediator that the row for ads passes on.
    // Functions that are named without a call are run at the press as well. A line end closes the
    // current line, and a second one in a row leaves a gap between groups.
    static const std::vector<list_button> rows = {
        {"mem_usage", "Mem usage", [] { utils::displayMemUsage(utils::mem_running()); }},
        {"fps", "FPS", screen_marks::frame_rate},
        {"particles_cnt", "Particles cnt", screen_marks::particle_count},
        {"debug_mode", "Debug mode", [] { flip(tavrin_settings.debug); }},
        {"debug_osd", "Debug OSD", [] { flip(tavrin_settings.debug_osd); }},
        {"debug_draw", "Debug draw", [] { flip(tavrin_settings.debug_draw); }},
        {"draw_mode", "Hybrid physics", [] { flip(engine::physics_outlines::drawn); }},
        {"toggle_zoom", "Zoom buttons", toggle_zoom},
        {"enter_frame", "Event listeners", [] { utils::log_line("QD_LIB", engine::events::all_listeners().dump(2)); }},
        {"profiling", "Profiling", toggle_profiling},
        line_end,
        line_end,
        {"toggle_interface", "Hide interface", toggle_interface},
        {"toggle_menu", "Hide menu", toggle_menu},
        line_end,
        {"clear_errors", "Clear red errors", [] { utils::handleErrors(true), utils::handleErrors(); }},
        {"send_data", "Send data", utils::send_data},
        {"toggle_xmas", "Toggle xmas", cheats::toggle_christmas},
        line_end,
        line_end,
        {"money_inc", "Give coins", [] { lib_database::set_stats_data("coins", lib_database::coins() + 100); }},
        {"money_dec", "Take coins", [] { lib_database::set_stats_data("coins", 0); }},
        {"take_rent", "Take rented", cheats::end_rents},
        line_end,
        line_end,
        {"select_mini", "Selected mini: ALL", select_mini},
        {"add_random_minis", "Add random minis", cheats::add_random_minis},
        {"hatch_minis", "Hatch minis", cheats::hatch_minis},
        {"force_mini_random_need", "Force random need", [] { force_need(-1); }},
        {"force_mini_food_need", "Force food need", [] { force_need(3); }},
        {"force_mini_cold_need", "Force cold need", [] { force_need(1, 1); }},
        {"force_mini_hot_need", "Force hot need", [] { force_need(1, 2); }},
        {"force_mini_measles_need", "Force measles need", [] { force_need(1, 3); }},
        {"force_mini_beauty_need", "Force beauty need", [] { force_need(2); }},
        {"force_mini_toy_need", "Force toy need", [] { force_need(4); }},
        {"force_remove_need", "Force remove needs", [] { engine::events::dispatch({"debug_force_remove_needs"}); }},
        {"finish_all_mini_needs", "Finish all mini needs", cheats::finish_all_mini_needs},
        {"delete_current_minis", "Delete current minis", cheats::delete_current_minis},
        line_end,
        line_end,
        {"enable_mini_click", "Enable mini click", [] { return flip("debug_mini_click_buys") ? "Touch on" : "Touch off"; }},
        {"update_minis", "Update minis", [] { engine::events::dispatch({"minis_update"}); }},
        {"toggle_safe_zone", "Safe Zone", screen_marks::safe_zone},
        {"toggle_soft_button", "Soft button", screen_marks::soft_button},
        {"toggle_safe_area", "Safe Area", screen_marks::safe_area},
        line_end,
        {"toggle_popups_test", "Popups", popup_test_menu::toggle},
        {"load_simulated_ads", "Simulated ads", toggle_simulated_ads},
        {"fix_constants", "Debug packet time",
         [] { return cheats::shorten_packet_time() ? "Prod packet time" : "Debug packet time"; }},
        {"free_fish", "Unlock fish", [] { return flip("debug_fish_owned") ? "Lock fish" : "Unlock fish"; }},
        {"give_potions", "Give potions", cheats::give_potions},
        {"skip_cooking", "Skip cooking", [] { return flip("debug_cooking_skipped") ? "Cooking off" : "Cooking on"; }},
        line_end,
        line_end,
        {"ads_panel", "Ads", [] { cheat_menu::menu->replace_by<ads_panel>(*lib_ads::mediator()); }},
        {"object_browser", "Object browser", [] { cheat_menu::menu->replace_by<object_browser>(); }},
        {"icon_panel", "App icon", [] { cheat_menu::menu->replace_by<icon_panel>(); }},
        line_end,
        {"get_config", "Get config", [] { remote_config().get_config(); }},
        {"config_mode", "Config: remote", change_config_server},
        {"more_games_carousel", "More games", toggle_carousel},
        leaving_for("scene_character_test", "Character test"),
        leaving_for("scene_minigames", "Minigames"),
    };
    return rows;
}
