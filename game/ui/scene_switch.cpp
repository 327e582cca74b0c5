#include "game/ui/scene_switch.hpp"

#include "engine/clock.hpp"
#include "engine/loop.hpp"
#include "engine/render/textures.hpp"
#include "engine/stage.hpp"
#include "game/frame/application.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/services/rooms.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_ui.hpp"

namespace {

engine::ref<scene_switch> running;

game_object* root_of(const std::string& scene) {
    auto* found = engine::scenes::find(scene);
    if (auto* game = dynamic_cast<game_scene*>(found); game && game->game) return game->game.get();
    if (!found || !found->view || found->view->children().empty()) return nullptr;
    return dynamic_cast<game_object*>(found->view->children().back().get());
}

void show_buttons(bool mode) { engine::events::dispatch({"show_ui", {{"mode", mode}}}); }

bool hides_buttons(const std::string& scene) {
    auto* game = dynamic_cast<game_scene*>(engine::scenes::find(scene));
    return game && game->hides_ui();
}

// The game asks to be rated only on the way to the hall, the album and the like.
void show_ad_or_rate_prompt(std::string_view scene, bool interstitial_flag) {
    const bool to_hall = scene == "scene_hall";
    if ((interstitial_flag || (to_hall && !tavrin_settings.show_class_popups)) &&
        services::lib_ads.check_will_show_interstitial("exit_room")) {
        engine::start_timer(engine::stage(), 200, [] {  // just after the new scene has appeared
            utils::print_debug("LIB UI", "Show interstitial with delay");
            services::lib_ads.show_interstitial("exit_room", false, true);
        });
    } else if (to_hall || game_scenes::traits(scene).kind == scene_traits::screen) {
        if (!utils::rateDialog()) utils::showRateDialog = true;
    }
}

}  // namespace

bool is_scene_changing() { return running.get() != nullptr; }

scene_switch::scene_switch(scene_target target)
    : loading_screen({.show_progress = game_scenes::is_room(target.scene)}), target_(std::move(target)) {}

void scene_switch::start(scene_target target) {
    utils::print_debug("LIB UI", "Goto scene", target.scene, "with loading");
    const float covered = running ? running->alpha : 0;  // by the switch that this one overtakes
    if (running) running->destroy();
    running = engine::create<scene_switch>(std::move(target));
    running->alpha = covered;
    running->begin();
}

// What was built for a switch that a newer one has overtaken is never shown.
void scene_switch::destroy() {
    if (!loading_.empty()) engine::scenes::remove(std::exchange(loading_, {}));
    loading_screen::destroy();
}

void scene_switch::begin() {
    lib_interface::wait_for_scene();
    auto* root = root_of(engine::scenes::current());
    if (root) root->cancel_all();

    services::lib_popups.close_at_once();
    engine::events::dispatch({"gotoScene", {{"scene", target_.scene}}});
    if (const auto music = game_scenes::traits(target_.scene).music; !music.empty()) sounds::bg_music(music);

    if (!root) {
        alpha = 1;
        if (engine::scenes::go_to(target_.scene, target_.effect, target_.time, target_.params)) arrive();
        else give_up();
        return;
    }
    fade_in([this] {                       // all of it is seen before the heavy work
        engine::loop::draw_before([self = engine::ref(*this)] { if (self) self->load(); });
    });
}

void scene_switch::load() {
    services::room.move_room(false);
    services::room.save_state();
    const auto* left = engine::scenes::find(engine::scenes::current());
    if (left && left->view) left->view->visible = false;  // drawing it below the loading picture would be wasted
    loading_ = target_.scene == engine::scenes::current() ? "scene_restart" : target_.scene;

    utils::print_debug("LIB UI", "Preload scene");
    load_start_ = engine::clock::steady_ms();
    auto* scene = engine::scenes::load(loading_, target_.params);
    if (!alive()) return;  // building it has started another switch
    if (!scene) return give_up();
    scene->on_failed = [self = engine::ref(*this)] { if (self) self->give_up(); };
    scene->on_loaded_calback = [self = engine::ref(*this)] { if (self) self->loaded(); };
    if (!scene->will_run_on_loaded_calback) loaded();
}

void scene_switch::loaded() {
    const double time = engine::clock::steady_ms() - load_start_;
    utils::print_debug("LIB UI", "On scene preload finished callback - total scene loading time is", time, "ms");
    utils::logEvent("scene_loading_time", {{"loading_time", utils::get_scene_loading_time_string(time)}});
    if (hides_buttons(loading_)) show_buttons(false);
    show_ad_or_rate_prompt(loading_, target_.interstitial_flag);
    create_timer("to_new_scene", 100, [this] { show(); });
}

void scene_switch::show() {
    engine::scenes::go_to(std::exchange(loading_, {}), target_.effect, 0);
    engine::release_pictures();
    if (!alive()) return;  // "scene_restart" goes on at once
    // The new scene's pictures are read while the loading screen still covers it.
    engine::loop::draw_before([self = engine::ref(*this)] { if (self) self->arrive(); });
}

void scene_switch::arrive() {
    engine::loop::give_back_memory();  // of the scene before
    engine::touch::give_all_to(nullptr);
    fade_out();
    if (!hides_buttons(engine::scenes::current())) show_buttons(true);
}

// A child is never left before a screen that loads for ever.
void scene_switch::give_up() {
    application::tell_unbuilt(target_.scene);
    if (target_.scene != "scene_hall") lib_ui::gotoScene_with_loading();
}
