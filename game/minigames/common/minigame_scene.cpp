#include "game/minigames/common/minigame_scene.hpp"

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/items/common/effects.hpp"
#include "game/ui/lib_interface.hpp"

using engine::scene_phase;

void minigame_scene::create(const engine::json&) {
    root_ = make_(*view);
    game = *root_;
    sounds::ambient_sound();
}

void minigame_scene::show(scene_phase phase) {
    if (phase != scene_phase::did) return;
    lib_interface::disable_touch(false);
    utils::logScreen(name);
    shown_time_ = engine::clock::steady_ms();
    root_->shown();
    utils::logEvent("scene_visited", {{"scene_count", name}});
}

void minigame_scene::hide(scene_phase phase) {
    if (phase == scene_phase::will) {
        const std::string key = shown_time_ ? root_->play_time_key() : "";
        if (!key.empty()) utils::logEvent("minigame_time", {{key, (engine::clock::steady_ms() - *shown_time_) / 1000}});
        return;
    }
    engine::scenes::remove(name);
}

// The stars that praise the player fly above all scenes.
void minigame_scene::destroy() {
    end_effect("small_stars");
    if (root_) root_->destroy();
}

// The key never leads out of the game from here.
bool minigame_scene::onBackButtonPressed() {
    root_->on_back_key();
    return true;
}

// Once the loading picture hides it, the room has taken over what it leaves.
void minigame_scene::onApplicationEvent(std::string_view kind) {
    if (view->visible) root_->on_application_event(kind);
}
