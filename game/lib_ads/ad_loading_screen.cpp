/*
 * Lays a black cover over the visible area and destroys it at the first sign that it is no longer
 * needed: a timer, the end of an ad or a touch.
 */
#include "game/lib_ads/ad_loading_screen.hpp"

#include "engine/display/shapes.hpp"
#include "engine/events.hpp"
#include "engine/stage.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/tavrin_settings.hpp"

void ad_loading_screen::show() {
    static engine::ref<ad_loading_screen> shown;
    // The old cover goes first, even if the setting then allows no new one.
    if (shown) shown->destroy();
    if (tavrin_settings.show_ad_loading_screen) shown = engine::create<ad_loading_screen>();
}

ad_loading_screen::ad_loading_screen() {
    auto& black = add_item<screen_cover>("black", *this, engine::screen::visible_area());
    black.tint = {0, 0, 0};
    black.touch = [this](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began && !timers["untouchable"].running()) destroy();
        return true;
    };
    // It does nothing when it ends: the touch handler only asks whether it still runs, so touches
    // in the first half second don't close the cover.
    create_timer("untouchable", 500, [] {});
    create_timer("close", 2000, [this] { destroy(); });
    engine::events::listen(*this, "interstitialClose", [this](const engine::event&) { destroy(); });
    engine::events::listen(*this, "rewarded_video_event", [this](const engine::event& e) {
        if (e.fields.value("action", "") == "playback_ended") destroy();
    });
}
