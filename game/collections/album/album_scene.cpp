/*
 * Builds the album when the scene is created, measures how long it is shown and tears it down when
 * the visit ends.
 */
#include "game/collections/album/album_scene.hpp"

#include "engine/clock.hpp"
#include "game/collections/album/album_game.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"

using engine::scene_phase;

void album_scene::create(const engine::json& params) {
    sounds::bg_music(name, true);
    sounds::ambient_sound();
    const auto tab = params.find("tab");
    // A missing `tab`, or one that isn't a string, is passed on as "".
    album_ = view->add<album_game>(tab != params.end() && tab->is_string() ? tab->get<std::string>() : "");
    game = *album_;
}

void album_scene::show(scene_phase phase) {
    if (phase != scene_phase::did) return;
    album_->shown();
    shown_time_ = engine::clock::game_ms();
    utils::logScreen(name);
}

void album_scene::hide(scene_phase phase) {
    // Removing the scene once it is hidden makes the next visit create it afresh. Time is logged
    // in the earlier phase, while the album still exists.
    if (phase == scene_phase::did) return engine::scenes::remove(name);
    is_leaving_ = true;
    utils::logEvent("album_time", {{"album_scene", (engine::clock::game_ms() - shown_time_) / 1000}});
    album_->tabs().log_time();
}

void album_scene::destroy() {
    if (album_) album_->destroy();
    album::refresh_tab_marks();
}

// The key never leads out of the game from here.
bool album_scene::onBackButtonPressed() {
    // Once leaving has begun, a second press must not press the home button again.
    if (!is_leaving_ && !album_->is_busy()) album_->interface().button("home_button").press();
    return true;
}
