/*
 * Builds a room's scene in steps and keeps account of the visits to it. Creating it starts the
 * music and calls restart_game(), which tears down what stood, adds the wrapper and queues the
 * loading steps. The first step lasts until the room reports its items built, and the others work
 * on the finished room. Showing the scene rebuilds a game that is gone and starts the clocks;
 * hiding it stops the wrapper and at last removes the scene. `visit` belongs to no scene and
 * outlives them, which is how a return to the same room is told from a new visit.
 */
#include "game/rooms/room_scene.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "engine/files.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/services/consent.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/first_visit.hpp"
#include "game/rooms/screen_number.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/round_button.hpp"

using engine::json;
using engine::scene_phase;

namespace {

// The last room on screen and when the visit began, less the time in its minigames.
struct {
    std::string scene;
    double began = 0, hidden = 0;          // ms since launch
} visit;

double seconds_since(double ms) { return (engine::clock::game_ms() - ms) / 1000; }

void log_visit(const std::string& scene) {
    const double now = engine::clock::game_ms();
    if (visit.scene == scene) {
        // Moves the beginning forward by the time away, so that it isn't counted. Begun at 10000,
        // hidden at 40000 and back at 100000, the visit now begins at 70000; another room shown at
        // 120000 then logs 50 s, 30 from before and 20 from after.
        visit.began = now - (visit.hidden - visit.began);
        utils::logEvent("scene_visited", {{"scene_count", scene}});
        return;
    }
    if (!visit.scene.empty()) utils::logEvent("scene_time_no_mg", {{visit.scene, seconds_since(visit.began)}});
    visit = {scene, now, 0};
    utils::logEvent("scene_visited", {{"scene_count", scene}, {"scene_count_no_mg", scene}});
}

// Where a room opens when the player comes back from one of its games or shops.
std::optional<float> place_after(std::string scene) {
    // The kind of purchase becomes part of the key. The variable then goes back to "none", so a
    // later return without a purchase looks up "scene_potions_shop_none" and not the last thing
    // bought.
    if (scene == "scene_potions_shop") {
        const json bought = engine::scenes::variable("latest_bought_type");
        if (bought.is_string()) scene += "_" + bought.get<std::string>();
        engine::scenes::set_variable("latest_bought_type", "none");
    }
    const json& places = engine::files::data("data/rooms/places_after.json");
    if (!places.contains(scene)) return {};
    return screen_number(places, scene.c_str());
}

}  // namespace

room_wrapper* room_scene::wrapper() const { return game ? game->item<room_wrapper>("room_wrapper") : nullptr; }

// ---- building ----

void room_scene::create(const json&) {
    if (layout_.background_music.empty()) sounds::bg_music(layout_.scene_name, true);
    else sounds::bg_music(layout_.background_music);
    will_run_on_loaded_calback = true;
    restart_game();
    sounds::ambient_sound(layout_.ambient_music);
}

void room_scene::restart_game() {
    destroy();
    game = view->add<game_object>();
    auto& back = game->add_layer("back");
    game->add_layer("ui");
    auto& wrapper = game->add_item<room_wrapper>("room_wrapper", back, layout_);

    // Emptied before the call, so that a callback runs once, even if it starts the loading again.
    loading_.done = [this] { if (on_loaded_calback) std::exchange(on_loaded_calback, {})(); };
    loading_.failed = [this] { if (on_failed) std::exchange(on_failed, {})(); };
    // The parts sum to 0.7, and create_room() adds 0.3 while the items are built. The first step,
    // the one marked true, calls next() itself when the room is built. The steps hold `wrapper` by
    // reference, so they must not run once its game is destroyed.
    loading_.steps = {
        {"Wrapper - add room - create room", 0.05f, [this] { create_room(); }, true},
        {"Wrapper - add room - create inventory", 0.2f, [&wrapper] { wrapper.add_inventory(); }},
        {"Wrapper - init after creating", 0.15f, [&wrapper] { wrapper.init_after_creating(); }},
        {"Game - create - add interface", 0.05f, [this] { add_interface(); }},
        {"Scene - enable game", 0.1f, [&wrapper] { wrapper.enable(true); }},
        {"Game - create - show popup if needed", 0.05f, [this] { show_popup_if_needed(); }},
        {"Call post_create_next_frame on all items", 0.1f, [&wrapper] { wrapper.room()->post_create_next_frame(); }},
    };
    loading_.next(50, 0.05f);
    show_debug_scaling();
}

// Developers see the whole room at once: "-" and "+" at the bottom left, while the developer tools ask for them.
void room_scene::show_debug_scaling() {
    game->destroy_item("debug_scaling");
    if (!tavrin_settings.debug || !def_constants.debug_scaling) return;
    auto& buttons = game->add_item<game_object>("debug_scaling", *game->layer("ui"));
    const engine::point corner = edge_place{.left = 75, .bottom = 20}.point();
    buttons.x = corner.x, buttons.y = corner.y;
    for (const int direction : {-1, 1}) {
        auto& button = buttons.add<engine::rectangle>(20.0f, 20.0f);
        auto& sign = buttons.add<engine::text>(direction < 0 ? "-" : "+", engine::text_style{.tint = {0, 0, 0}});
        button.x = sign.x = direction < 0 ? 0 : 25;
        button.touch = [this, direction](const engine::touch_event& event) {
            if (event.phase != engine::touch_phase::began || !wrapper()) return true;
            // The scale at which the whole room fits: 1000 visible of 2500 gives 0.4. The cap of 1
            // is needed for a room narrower than the screen, since std::clamp requires that its
            // lower bound doesn't exceed the upper.
            const float whole_room = std::min(wrapper()->visible_width() / layout_.room_max_x, 1.0f);
            wrapper()->set_scale(std::clamp(wrapper()->x_scale + 0.05f * float(direction), whole_room, 1.0f));
            return true;
        };
    }
}

void room_scene::create_room() {
    constexpr float share_of_items = 0.3f;
    wrapper()->add_room({.progress = [this](float part) { loading_.add_progress(share_of_items * part); },
                         .built = [this] { loading_.next(50, 0); }});
    if (!layout_.first_visit.guests.empty() && is_first_run) prepare_first_visit(*this);
}

void room_scene::add_interface() {
    const engine::ref seen = *wrapper();  // the buttons may outlive this scene
    lib_interface::create_interface({
        .room = layout_.room_name,
        .room_ref = wrapper()->room(),
        .clean_callback = [seen] { if (seen) seen->clean_room(); },
        .edit_before_bounce = [seen] { if (seen) seen->decoration.on_edit_touch(!seen->edit_mode); },
        .edit_callback = [this, seen] { if (seen) toggle_decoration(); },
    });
    engine::events::dispatch({"interface_created"});
    set_wrapper_pos();
}

void room_scene::toggle_decoration() {
    const bool on = !wrapper()->edit_mode;
    wrapper()->decoration.edit(on);
    if (lib_interface::interface) lib_interface::interface->set_edit_mode(on);
}

void room_scene::set_wrapper_pos() {
    // While this room loads, the current scene is still the one that the player comes from.
    std::optional<float> place = place_after(engine::scenes::current());
    if (const json wish = engine::scenes::variable("wish_def"); wish.is_object()) {
        // Puts the wished x in the middle of the screen, whatever place was found above: 1000
        // visible and an x of 1300 give 500 - 1300 = -800. The wish is then cleared, or the next
        // room would follow it too.
        place = wrapper()->visible_width() / 2 - wish.value("x", 0.0f);
        engine::scenes::set_variable("wish_def", false);
    }
    if (!place) return;
    wrapper()->scroll_to(*place);
    wrapper()->scroll_to(wrapper()->position());
    wrapper()->room()->slide_touch_ended();
}

void room_scene::show_popup_if_needed() {
    // Null when the player comes from something other than a room; then no popup is shown.
    const room_scene* from = rooms::current();
    if (tavrin_settings.show_class_popups && tavrin_settings.showAds && layout_.is_lesson && from &&
        from->layout_.is_home)
        services::lib_popups.show_popup("class_start",
                                        services::popup_params{.room_name = layout_.room_name, .on_scene_show = true});
}

// ---- visits ----

void room_scene::show(scene_phase phase) {
    if (phase == scene_phase::will) {
        if (!game) restart_game();
        if (!tavrin_settings.hide_gdpr_notice) services::lib_gdpr_notice.load();
        return;
    }
    // This clock times a single showing for "scene_time", while `visit` runs on over a return to
    // the same room.
    shown_time_ = engine::clock::game_ms();
    log_visit(layout_.scene_name);
    if (first_run_intro) std::exchange(first_run_intro, {})();
    utils::logScreen(layout_.scene_name);
}

void room_scene::hide(scene_phase phase) {
    if (phase == scene_phase::did) return engine::scenes::remove(layout_.scene_name);
    if (wrapper()) {
        wrapper()->enable(false);
        wrapper()->open_inventory(false);
    }
    if (lib_interface::interface) lib_interface::interface->bottom_buttons_up(false);
    // log_visit() leaves out the time from here to the next showing of the same room.
    visit.hidden = engine::clock::game_ms();
    utils::logEvent("scene_time", {{layout_.room_name, seconds_since(shown_time_)}});
}

void room_scene::destroy() {
    // Loading stops first, because its steps refer to the wrapper inside the game. restart_game()
    // also calls this when there is no game yet.
    loading_.stop();
    if (game) game->destroy();
}

// The shelf closes first; then the player goes home. There the key is the game's own.
bool room_scene::onBackButtonPressed() {
    // Without an interface there are no buttons to press, so the key is left unhandled.
    if (layout_.is_home || !lib_interface::interface) return false;
    auto* shelf = lib_interface::interface->item<round_button>("char_button");
    auto* home = lib_interface::interface->item<round_button>("home_button");
    if (shelf && shelf->is_toggle_active()) shelf->press();
    else if (home) home->press();
    return true;
}

// ---- for the rest of the game ----

room_scene* rooms::current() { return dynamic_cast<room_scene*>(engine::scenes::find(engine::scenes::current())); }
