#include "game/popups/tabs/tabbed_scene.hpp"

#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"

using engine::scene_phase;

void tabbed_scene::create(const engine::json& params) {
    sounds::bg_music(name, true);
    sounds::ambient_sound();
    root_ = make_(*view, params);
    game = *root_;
}

void tabbed_scene::show(scene_phase phase) {
    if (phase != scene_phase::did) return;
    root_->shown();
    utils::logScreen(name);
}

void tabbed_scene::hide(scene_phase phase) {
    if (phase == scene_phase::did) engine::scenes::remove(name);
}

void tabbed_scene::destroy() {
    if (root_) root_->destroy();
    engine::events::dispatch({"album_event", {{"action", "recheck"}}});
}

// The key never leads out of the game from here.
bool tabbed_scene::onBackButtonPressed() {
    root_->on_back_key();
    return true;
}
