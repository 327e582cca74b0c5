/*
 * Gives each step of the mediator a button that calls straight into it. The buttons hold the
 * mediator by reference, so it has to outlive the panel. The video button also follows the events
 * of rewarded videos, which rename it and report how a video ended.
 */
#include "game/lib_ads/ads_test_panel.hpp"

#include "engine/device.hpp"
#include "game/frame/services.hpp"
#include "game/lib_ads/ad_loading_screen.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

namespace {
constexpr auto video = "hookname_1";
}  // namespace

ads_test_panel::ads_test_panel(lib_ads_v2& ads) {
    add_button("Init", [&ads] { ads.init(); });
    add_button("Preload interstitial", [&ads] { ads.interstitials.preload(); });
    add_button("Show interstitial", [&ads] {
        // The first name in the set's order will do. With no names at all, show_interstitial
        // refuses whatever it is given.
        const auto& names = ads.interstitials.hook_names;
        ads.interstitials.show_interstitial(names.empty() ? "" : *names.begin());
    });
    add_button("Show banner", [&ads] { ads.banners.preload_in(0); });
    add_button("Hide banner", [&ads] { ads.banners.hide_banner(); });
    add_video_buttons(ads);
    // This is the time from which should_show_interstitial measures the wait between two ads.
    add_button("Reset times", [] { services::lib_ads.global_last_ad_shown = 0; });
    add_button("Remove ads", [&ads] { ads.remove_ads(); });
    add_button("Restart ads", [&ads] { ads.restart_ads(); });
    add_button("Loading screen", [] { ad_loading_screen::show(); });
}

void ads_test_panel::add_video_buttons(lib_ads_v2& ads) {
    auto& videos = ads.rewarded_videos;
    add_button("Load video", [&videos] { videos.preload(); });
    // Readiness is asked again at the press, because the label is only as fresh as the latest
    // event.
    auto& label = add_button("", [&videos] { if (videos.is_video_ready(video, true)) videos.show_video(""); });
    const auto name_it = [&videos, &label] {
        label.set(videos.is_video_ready(video, true) ? "Show video" : "Video not available");
    };
    // Named once by hand, since the button starts without a text and the first event may be long
    // in coming.
    name_it();
    engine::events::listen(*this, "rewarded_video_event", [name_it](const engine::event& e) {
        name_it();
        // Other actions only rename the button; the end of playback also brings an alert.
        if (e.fields.value("action", "") != "playback_ended") return;
        const auto say = [](const char* title, const char* message, const char* button) {
            engine::device::alert(title, message, {button}, [](int) {});
        };
        if (e.fields.value("success", false)) say("Thanks", "Thanks for watching.", "No Problem");
        else say("Huh", "No prize for you", "Some other time");
    });
}
