/*
 * Brings banners to the screen and lays the game's own strip at their edge. preload has to pass
 * two gates, being kept hidden and the wait after the first run, before it draws the strip and
 * asks a network. The answer comes back as a "show" event and leads through on_answer to a new
 * timing or to another preload.
 */
#include "game/lib_ads/banners.hpp"

#include "engine/stage.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/waits.hpp"
#include "game/lib_ads/ads_provider.hpp"
#include "game/lib_ads/call_values.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

banners::banners(lib_ads_v2& ads)
    : served_ads(ads, "banner", "banner_event"), banner_border_enabled(call_value("banner_border", {}) == true) {}

void banners::preload() {
    if (keep_hidden_) return;
    const double delay = tavrin_settings.fo_delay_banner.value_or(0);
    // The wait counts from the first run; once it has passed, this object doesn't check it again.
    if (!first_open_checked_ && !waits::have_passed(delay, session.first_run.value_or(0))) return;
    first_open_checked_ = true;
    show_banner_border();
    // A unit that is already loaded is asked directly; otherwise served_ads does the searching.
    if (const ad_hook* const hook = can_serve() ? loaded() : nullptr) ask(*hook);
    else served_ads::preload();
}

// Once there has been one, the next start of the mediator may take its time.
void banners::on_answer(bool success) {
    if (success) ads_.timing["banner"]["preload_after_time"] = timing("preload_after_first_load");
    else preload();
}

void banners::hide(bool destroy) {
    served_ads::hide(destroy);
    if (border_) border_->remove();
}

// Its decorated edge points into the game; the other one may lie behind the edge of a wide screen.
void banners::show_banner_border() {
    if (border_ || !banner_border_enabled || !ad_unit_enabled()) return;
    const engine::box screen = engine::screen::visible_area();
    // In landscape the strip is pushed 8 units beyond the edge: with y_max 320 it hangs at 328 at
    // the bottom, and with y_min 0 at -8 at the top. Otherwise it starts at the edge itself.
    const float offset = tavrin_settings.orientation == "landscape" ? -8 : 0;
    const bool at_bottom = road_map_.hooks().front().ids.value("yAlign", "") == "bottom";
    auto& border = engine::create<engine::image>("images/lib_ads/lib_ads_banner.png");
    border.name = "banner_border";
    border.anchor_y = 0;
    border.x = screen.centre().x;
    border.y = at_bottom ? screen.y_max - offset : screen.y_min + offset;
    border.rotation = at_bottom ? 180 : 0;
    border.touch = [](const engine::touch_event&) { return true; };
    border_ = border;
}

void banners::keep_hidden(bool hidden) {
    // The flag changes first, because preload returns at once while it is set.
    keep_hidden_ = hidden;
    hidden ? hide() : preload();
}

void banners::on_event(const std::string& action, const engine::event& event) {
    if (action == "show") answered(event);
}
