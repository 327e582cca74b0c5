/*
 * Fills the service hooks with functions of the interface, so that code which knows just the
 * services can reach it. The lambdas translate the services' parameters into those of the loading
 * screen, the messages and the other parts. A hook has to be set before somebody calls it.
 */
#include "game/ui/load.hpp"

#include "engine/stage.hpp"
#include "game/frame/services/ui.hpp"
#include "game/ui/coin_counter.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_loading_screen.hpp"
#include "game/ui/lib_overlay.hpp"
#include "game/ui/osd.hpp"
#include "game/ui/restored_game.hpp"
#include "game/ui/scene_restart.hpp"

void ui::load() {
    services::lib_overlay.load = lib_overlay::load;
    services::lib_loading_screen.new_loading = [](const services::loading_params& params) {
        auto& screen = lib_loading_screen::new_loading({.show_progress = params.show_progress,
            .keep_in_front = params.keep_in_front, .start_progress = params.start_progress});
        // The caller gets a function that closes the screen; the ref makes it do nothing if the
        // screen has gone by then.
        return std::function<void()>([screen = engine::ref(screen)] { if (screen) screen->fade_out(); });
    };
    services::coin_counter.show_earned = [](int coins) {
        // Without an interface the earned coins aren't shown.
        auto& hud = lib_interface::interface;
        if (hud) hud->item<coin_counter>("coin_counter")->show_earned(coins);
    };
    services::osd.show = [](const services::message_params& params) {
        // Fields that aren't passed on, such as `scalein_time`, keep the defaults of
        // `osd::message`.
        osd::show({.text = params.text, .size = params.size, .color = params.colour, .x = params.x, .y = params.y,
                   .distance = params.distance, .delay = params.delay, .fadeout_delay = params.fadeout_delay});
    };
    services::restored_game.ask = [](const engine::json& save, std::function<void(bool)> answer) {
        engine::create<restored_game>(save, std::move(answer));
    };
    engine::scenes::define("scene_restart", [] { return std::make_unique<scene_restart>(); });
}
