// What earlier folders call in game/lib_ads.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/events.hpp"
#include "game/frame/hook.hpp"

namespace services {

using engine::json;

// Results arrive as the global event "rewarded_video_event" {action: "preload" | "playback_ended", success}.
struct ads_service {
    hook<void()> load;
    hook<void(double seconds)> set_min_time_between_ads;
    hook<double()> get_min_time_between_ads;         // seconds
    hook<bool(std::string_view placement)> check_will_show_interstitial;
    hook<bool(std::string_view placement, bool force, bool skip_next_panel)> show_interstitial;
    hook<bool(std::string_view placement, bool check_only)> is_video_ready;  // loads one when there is none
    hook<void(std::string_view placement)> show_video;
    hook<void()> hide_banner, show_banner;           // hidden: until it is shown again

    // For whoever paces ads of his own.
    hook<json(std::string_view key)> get_data;       // of the mediator's data file
    hook<void(std::string_view key, const json& value)> set_data;
    std::int64_t global_last_ad_shown = 0;           // seconds since 1970; of any full screen
    bool first_open_checked_interstitial = false;    // this install is old enough for interstitials
    hook<void()> show_exit_shop_ad;                  // after the coin shop; `lib_exit_shop_ad` puts it here
};
inline ads_service lib_ads;

}  // namespace services
