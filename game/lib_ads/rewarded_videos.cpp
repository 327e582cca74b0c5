/*
 * Decides whether a video may be offered in a named place, shows it and tells the game how it
 * ended. The times of earlier views are stored under the place's name and weighed against the caps
 * of the loaded hook. A video's end arrives as a network event and passes through a flag set at
 * its start, so the game hears of it once; the same step plans the next preload.
 */
#include "game/lib_ads/rewarded_videos.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/numbers.hpp"
#include "game/frame/waits.hpp"
#include "game/lib_ads/ad_loading_screen.hpp"
#include "game/lib_ads/ad_sound.hpp"
#include "game/lib_ads/ads_provider.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

using engine::json, utils::as_number;

namespace {
void tell(const char* action, bool success) {
    engine::events::dispatch({"rewarded_video_event", {{"action", action}, {"success", success}}});
}
}  // namespace

rewarded_videos::rewarded_videos(lib_ads_v2& ads) : served_ads(ads, "video", "video_event") {}

bool rewarded_videos::wanted() const { return tavrin_settings.showAds || ads_.show_rewarded; }

// More is never asked: older ones are forgotten.
json rewarded_videos::views_of_last_day(std::string_view name) const {
    json views = json::array();
    // An entry that isn't a number is read as time 0.
    for (const json& view : ads_.data.get_data(name))
        if (!waits::have_passed(86401, as_number(view).value_or(0))) views.push_back(view);
    return views;
}

std::string rewarded_videos::cap_reached(const view_caps& caps, std::string_view name) {
    const auto [per_day, per_hour] = caps;
    if (!per_day && !per_hour) return "";
    // A missing limit passes as 1 here, so only an explicit 0 or less closes the place.
    if (per_day.value_or(1) <= 0 || per_hour.value_or(1) <= 0) return "hookname_disabled";
    const json views = views_of_last_day(name);
    // Written back only when old views have dropped out; otherwise a mere question would store the
    // same list again.
    if (views.size() != ads_.data.get_data(name).size()) ads_.data.set_data(name, views);
    const auto this_hour = std::ranges::count_if(views, [](const json& view) {
        return !waits::have_passed(3600, as_number(view).value_or(0));
    });
    // With 2 an hour and 3 a day, views 10 minutes, 50 minutes and 3 hours old reach both caps;
    // the hour's is the one reported.
    if (per_hour && double(this_hour) >= *per_hour) return "hour_cap_reached";
    return per_day && double(views.size()) >= *per_day ? "day_cap_reached" : "";
}

// The first obstacle found is the answer. A place without caps of its own on the loaded hook is
// unlimited.
std::string rewarded_videos::obstacle(std::string_view name) {
    if (!can_serve()) return "not_initialized";
    const ad_hook* const hook = loaded();
    if (!hook || !network_of(*hook)->is_ready(*hook)) return "no_fill";
    const auto caps = hook->caps.find(name);
    return caps == hook->caps.end() ? "" : cap_reached(caps->second, name);
}

bool rewarded_videos::is_video_ready(std::string_view name, bool check_only) {
    const std::string reason = obstacle(name);
    if (!reason.empty()) utils::print_debug("LIB_ADS_V2", "no video for", name, reason);
    // A new load helps only against "no_fill". Without the test of `is_asking`, a game that asks
    // many times a second would restart the one-second timer each time, and it would never run
    // out.
    if (reason == "no_fill" && !check_only && !is_asking()) preload_in(1);
    return reason.empty();
}

void rewarded_videos::remember_view(std::string_view name) {
    json views = views_of_last_day(name);
    views.push_back(engine::clock::calendar());
    ads_.data.set_data(name, views);
}

// Caps aren't tested here: the caller asks `is_video_ready` first.
void rewarded_videos::show_video(std::string_view name) {
    const ad_hook* const hook = can_serve() ? loaded() : nullptr;
    if (!hook) return;
    ads_.banners.hide();
    ads_.panels.hide();
    // Counted at the start, so a video that is broken off uses up a view too.
    if (!name.empty()) remember_view(name);
    ad_loading_screen::show();
    // Set before the network is called, so that an end reported from within `show` still counts.
    runs_ = true;
    auto* const network = network_of(*hook);
    // `shown` clears the success of the stored hook and returns a copy from before, which the
    // network gets.
    network->show(road_map_.shown());
}

void rewarded_videos::on_answer(bool success) {
    tell("preload", success);
    // Unlike other kinds, which ask the next network at once, this one pauses after each refusal.
    if (!success) preload_in(timing("cap_restart_delay"));
}

void rewarded_videos::tell_end(bool success) {
    // When "closed" follows "playback_ended", the first has cleared the flag and the second
    // changes nothing.
    if (!std::exchange(runs_, false)) return;
    services::lib_ads.global_last_ad_shown = engine::clock::calendar();
    ads_.interstitials.was_tried_before = true;
    preload_in(timing("cap_restart_delay"));
    ads_.banners.preload_in(1);
    tell("playback_ended", success);
    ad_sound::on();
}

void rewarded_videos::on_event(const std::string& action, const engine::event& event) {
    const bool success = event.fields.value("success", false);
    if (action == "preload") {
        answered(event);
    } else if (action == "displayed") {
        ads_.displayed(event.fields.value("provider", ""));
    } else if (action == "playback_ended" || action == "closed") {
        tell_end(action == "playback_ended" && success);
    }
}
