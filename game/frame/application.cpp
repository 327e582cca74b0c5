/*
 * Connects the device's keys and system events to the scene on show. `load` registers both
 * handlers under one module object, which also holds the list of those who block the interface. A
 * press of the back key passes through that block, then through whatever lies on top, and ends at
 * the question whether to leave. Suspension reaches the scene first and then the database.
 */
#include "game/frame/application.hpp"

#include <vector>

#include "engine/device.hpp"
#include "engine/guard.hpp"
#include "engine/keys.hpp"
#include "engine/scenes.hpp"
#include "engine/touch.hpp"
#include "game/frame/alerts.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/histories.hpp"

namespace application {
namespace {

struct state : engine::mortal {
    std::vector<engine::ref<engine::mortal>> blockers;  // of the interface
};

state& module() {
    static state only;
    return only;
}

// Null both for an unknown name and for a scene that is no `game_scene`; callers treat the two
// alike.
game_scene* scene(const std::string& name) { return dynamic_cast<game_scene*>(engine::scenes::find(name)); }

void ask_to_exit() {
    alerts::ask("exit", {"yes", "no"}, [](int button) {
        // Answers count from 1 in the order given, so 1 is "yes"; "no" and a closed alert change
        // nothing.
        if (button != 1) return;
        utils::logEvent("exit_game", {{"game_exited", true}});
        engine::device::request_exit();
    });
}

// The first that has an answer: a finger on something, a popup, an overlay, the scene.
void go_back() {
    if (engine::touch::focus() || services::lib_popups.on_back_button_pressed()) return;
    if (const auto overlay = engine::scenes::overlay(); !overlay.empty()) {
        auto* shown = scene(overlay);
        // An overlay that doesn't handle the key itself is closed, and the scene below isn't
        // asked.
        if (!shown || !shown->onBackButtonPressed()) engine::scenes::hide_overlay();
        return;
    }
    auto* shown = scene(engine::scenes::current());
    if (!shown || !shown->onBackButtonPressed()) ask_to_exit();
}

// True: consumed.
bool on_key(const engine::key_event& key) {
    if (engine::keys::owned_by_another(module())) return false;
    // Comes before the look at the key's name, so that a block swallows all of them, not just
    // "back".
    if (interface_blocked()) return true;
    if (key.key != "back") return false;
    // Acts on the press; the release is consumed too, but does nothing.
    if (key.down) go_back();
    return true;
}

void on_system_event(const engine::event& event) {
    const auto type = event.fields.value("type", "");
    utils::print_debug("Main system event type:", type);
    auto* shown = scene(engine::scenes::current());
    if (shown && type == "applicationResume") shown->onApplicationEvent("resume");
    if (!shown || (type != "applicationSuspend" && type != "applicationExit")) return;
    // Exit is told as "suspend" too. The scene goes first, so that what it stores in answer is
    // part of the save.
    shown->onApplicationEvent("suspend");
    lib_database::save();                      // it may never come back
}

}  // namespace

void load() {
    engine::keys::own(module(), on_key);
    engine::events::listen(module(), "system", on_system_event);
}

void tell_unbuilt(std::string_view scene) {
    utils::print_debug("MAIN", "can't be opened:", scene, engine::last_error());
    if (scene != "scene_hall") return alerts::tell("no_place");
    const auto tell = [] { alerts::tell("no_game", engine::device::request_exit); };
    // The notice needs the texts, which may be what failed; then the game ends at once instead of
    // after reading.
    if (!engine::guarded("telling that the game can't start", tell)) engine::device::request_exit();  // without letters
}

void block_interface(engine::mortal& owner, bool blocked) {
    auto& blockers = module().blockers;
    // Removes the owner's old entry as well as dead ones, so blocking twice still takes only one
    // release.
    std::erase_if(blockers, [&](const auto& blocker) { return !blocker || blocker == &owner; });
    if (blocked) blockers.emplace_back(owner);
}

bool interface_blocked() {
    return std::ranges::any_of(module().blockers, [](const auto& blocker) { return static_cast<bool>(blocker); });
}

}  // namespace application
