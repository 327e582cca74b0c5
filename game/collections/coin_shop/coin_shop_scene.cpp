/*
 * Lays the coin shop over the current scene and takes it away again. create() builds the shop and
 * notes whether the interface was visible. The first phase of show() announces the shop and hides
 * the interface; the second pauses what lies below, lets fingers in and starts the clock. hide()
 * goes the other way, so the scene below runs again only in its last phase.
 */
#include "game/collections/coin_shop/coin_shop_scene.hpp"

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/popups/tabs/tabbed_scene.hpp"
#include "game/ui/lib_interface.hpp"

using engine::scene_phase;

namespace {

constexpr auto scene_name = "scene_shop";

void tell(const char* phase) { engine::events::dispatch({"scene_shop_event", {{"phase", phase}}}); }
void show_interface(bool flag) { engine::events::dispatch({"show_ui", {{"mode", flag}}}); }

void pause_album(bool flag) {
    // The cast gives null for a scene without tabs, which is then not paused.
    auto* below = dynamic_cast<tabbed_scene*>(engine::scenes::find(engine::scenes::current()));
    if (below && below->game) below->game->pause(flag);
}

}  // namespace

void coin_shop_scene::create(const engine::json&) {
    shop_ = view->add<coin_shop_game>();
    game = *shop_;
    const auto& interface = lib_interface::interface;
    // Must be read here, since show() hides the interface next; hide() brings back only what was
    // visible before.
    had_interface_ = interface && interface->layer("buttons")->alpha > 0;
}

void coin_shop_scene::show(scene_phase phase) {
    if (phase == scene_phase::will) {
        tell("opened");
        return show_interface(false);
    }
    pause_album(true);
    shop_->enable(true);
    lib_interface::disable_touch(false);   // the coin counter blocks it until now
    shown_time_ = engine::clock::game_ms();
}

void coin_shop_scene::hide(scene_phase phase) {
    if (phase == scene_phase::will) {
        tell("will_close");
        sounds::play_sound("shop_bar_retract");
        // Empty when the second phase of show() never ran; then there is no visit to measure.
        if (!shown_time_) return;
        constexpr double long_visit = 5;   // seconds
        const double seconds = (engine::clock::game_ms() - *shown_time_) / 1000;
        utils::logEvent("shopping_time", {{seconds > long_visit ? "shop_time_accidental" : "shop_time", seconds}});
        return;
    }
    pause_album(false);
    utils::logScreen(scene_name);
    if (had_interface_) show_interface(true);
}

void coin_shop_scene::destroy() {
    if (shop_) shop_->destroy();
}

bool coin_shop_scene::onBackButtonPressed() {
    shop_->press_close_button();
    return true;
}

void coin_shop_scene::define() {
    engine::scenes::define(scene_name, [] { return std::make_unique<coin_shop_scene>(); });
}
