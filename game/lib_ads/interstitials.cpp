/*
 * Decides when a full-screen ad may come and follows it to its end. show_interstitial checks the
 * place, the loaded ad and the clock, clears banners and panels away and hands over to the
 * network. The network's events then lead on: "closed" restarts the clock, brings the banners back
 * and plans the next load.
 */
#include "game/lib_ads/interstitials.hpp"

#include "engine/clock.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/waits.hpp"
#include "game/lib_ads/ad_loading_screen.hpp"
#include "game/lib_ads/ad_sound.hpp"
#include "game/lib_ads/ads_provider.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

interstitials::interstitials(lib_ads_v2& ads)
    : served_ads(ads, "interstitial", "interstitial_event", waterfall::house_ads::by_count),
      change_scene_max_counter(tavrin_settings.change_scene_max_counter) {}

// A dry call only asks; a real one also starts the clock.
bool interstitials::should_show_interstitial(const ad_hook& hook, bool dry) {
    const auto now = engine::clock::calendar();
    auto& shared = services::lib_ads;
    const bool is_new = !waits::have_passed(tavrin_settings.fo_delay_interstitial.value_or(0), session.first_run.value_or(0));
    if (!shared.first_open_checked_interstitial && is_new) return false;
    shared.first_open_checked_interstitial = true;
    if (!was_tried_before) {
        // The first opportunity is used up by a real call, or by a unit that may not open a run. A
        // dry question about one that may open leaves it unused, so the real call after it still
        // skips the wait.
        was_tried_before = !dry || !hook.opens;
        if (!hook.opens) return false;
    } else if (!waits::have_passed(ads_.min_time_between_ads(), shared.global_last_ad_shown)) {
        return false;
    }
    if (dry) return true;
    shared.global_last_ad_shown = now;
    ads_.data.set_data("last_suspend", now);
    return true;
}

bool interstitials::check_will_show_interstitial(std::string_view name) {
    const ad_hook* const hook = can_serve() && hook_names.contains(name) ? loaded() : nullptr;
    return hook && should_show_interstitial(*hook, true);
}

bool interstitials::show_interstitial(std::string_view name, bool force, bool panel_off_next) {
    if (!can_serve() || !hook_names.contains(name)) return false;
    const ad_hook* const hook = loaded();
    // Nothing is loaded: this opportunity is lost, but loading starts for a later one.
    if (!hook) return preload(), false;
    // `force` skips the whole check, so the wait after the first run doesn't hold either.
    if (!force && !should_show_interstitial(*hook, false)) return false;
    ads_.banners.hide();
    ads_.panels.hide();
    ads_.panels.disabled_on_next_show = panel_off_next;
    ad_loading_screen::show();
    preload_in(ads_.timing.at("loop_restart_delay"));  // should its end never be told
    auto* const network = network_of(*hook);
    network->show(road_map_.shown());
    return true;
}

bool interstitials::change_scene(std::string_view name) {
    // With a maximum of 3, the third change tries to show an ad. If that fails the counter stays,
    // and the fourth tries again. Changes while ads can't be served aren't counted.
    if (!can_serve() || ++change_scene_counter_ < change_scene_max_counter || !show_interstitial(name)) return false;
    change_scene_counter_ = 0;
    return true;
}

void interstitials::on_event(const std::string& action, const engine::event& event) {
    if (action == "preload") return answered(event);
    if (action == "displayed") {
        const std::string provider = event.fields.value("provider", "");
        road_map_.displayed(provider);
        ads_.displayed(provider);
    } else if (action == "closed") {
        // The wait between ads is measured anew from the closing, so the length of this ad doesn't
        // shorten it.
        services::lib_ads.global_last_ad_shown = engine::clock::calendar();
        ads_.banners.preload_in(1);
        preload_in(timing("cap_restart_delay"));
        // The loading screen listens for this and goes.
        engine::events::dispatch({"interstitialClose"});
        ad_sound::on();
    }
}
