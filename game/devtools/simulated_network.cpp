/*
 * Plays the part of an ad network for the mediator: loads finish after a delay, and what happens
 * is reported through events with the provider's name. ready_ holds the kinds that are loaded and
 * not yet shown; load() fills it and show() takes from it. Banners skip this and appear as soon as
 * they are loaded.
 */
#include "game/devtools/simulated_network.hpp"

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/stage.hpp"
#include "engine/timers.hpp"
#include "game/devtools/simulated_creative.hpp"
#include "game/lib_ads/lib_ads_utils.hpp"

void simulated_network::tell(const std::string& kind, const char* action, std::optional<bool> success) {
    engine::json fields = {{"provider", provider_}, {"action", action}};
    if (success) fields["success"] = *success;
    // "interstitial_video" has no event of its own and goes out as "interstitial_event".
    engine::events::dispatch({kind == "rewarded_video" ? "video_event" : kind == "banner" ? "banner_event" : "interstitial_event",
                              std::move(fields)});
}

void simulated_network::load(const ad_hook& hook) {
    if (hook.kind == "banner") return show_banner();
    engine::start_timer(*this, 2000, [this, kind = hook.kind] {
        // Of the numbers 1 to 100, 90 fill an interstitial; other kinds are always filled.
        const bool filled = kind != "interstitial" || engine::random_int(1, 100) <= 90;
        // Entered before the event goes out, so that a listener which asks is_ready() at once gets
        // the right answer.
        if (filled) ready_.insert(kind);
        tell(kind, "preload", filled);
    });
}

void simulated_network::show_banner() {
    // A second load while a banner is up changes nothing and sends no event.
    if (banner_) return;
    const engine::box screen = engine::screen::play_area();
    auto& strip = engine::create<engine::rectangle>(320.f, 50.f);
    strip.x = screen.centre().x, strip.y = screen.y_min + 25;
    strip.tint = {0.78f, 0.91f, 0.98f, 0.5f};
    strip.name = "simulated_banner";
    banner_ = strip;
    tell("banner", "show", true);
}

void simulated_network::hide(const ad_hook&, bool) {
    if (banner_) banner_->remove();
}

void simulated_network::show(const ad_hook& hook) {
    if (hook.kind == "banner") return;                 // it shows itself when it is loaded
    const std::string kind = hook.kind;
    const bool is_rewarded = kind == "rewarded_video";
    ready_.erase(kind);
    // The ad can outlast this provider, so the closure holds a ref and reports only while the
    // provider exists.
    engine::create<simulated_creative>(kind, provider_, [self = engine::ref(*this), kind, is_rewarded](bool success) {
        // Only rewarded videos say whether they were watched to the end; for the others it is
        // "closed" either way.
        if (self && is_rewarded) self->tell(kind, "playback_ended", success);
        else if (self) self->tell(kind, "closed");
    });
    tell(kind, "displayed");
    lib_ads_utils::log(provider_, is_rewarded ? "rewarded_displayed" : "interstitial_displayed");
}
