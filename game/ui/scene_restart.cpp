/*
 * Remembers the current scene on creation and, once it has been shown itself, starts a change back
 * to that scene with the same params, or to the hall if there was none. Once hidden it removes
 * itself.
 */
#include "game/ui/scene_restart.hpp"

#include "game/ui/lib_loading_screen.hpp"
#include "game/ui/lib_ui.hpp"

void scene_restart::create(const engine::json& params) {
    scene_ = engine::scenes::current().empty() ? "scene_hall" : engine::scenes::current();
    params_ = params;
    game = view->add<game_object>();
    game->add_item<loading_screen>("loading", *game, loading_options{.show_progress = game_scenes::is_room(scene_)});
}

void scene_restart::show(engine::scene_phase phase) {
    if (phase != engine::scene_phase::did) return;
    lib_ui::gotoScene_with_loading(scene_, lib_ui::effect_next, 250, false, params_);
}

void scene_restart::hide(engine::scene_phase phase) {
    if (phase == engine::scene_phase::did) engine::scenes::remove(name);
}
