#include "game/devtools/ads_panel.hpp"

#include "engine/files.hpp"
#include "engine/stage.hpp"
#include "game/devtools/network_panel.hpp"
#include "game/frame/services.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/lib_ads/ad_loading_screen.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"
#include "game/ui/osd.hpp"

namespace {

constexpr float button_width = 140;

const engine::json short_timings = {
    {"interstitial_preload_after_time", 2}, {"video_preload_after_time", 3}, {"change_scene_max_counter", 0}};

void say(const char* words) {
    osd::show({.text = words, .size = 14, .color = {1, 0, 0}, .x = engine::content_width / 2, .y = engine::content_height / 2,
               .distance = 160, .fadeout_delay = 3000});
}

}  // namespace

ads_panel::ads_panel(lib_ads_v2& ads)
    : side_panel({.tint = {0, 1, 1}, .width = button_width + 32, .handle_y = -60}), ads_(ads),
      usual_timings_({{"interstitial_preload_after_time", ads.timing["interstitial"]["preload_after_time"]},
                      {"video_preload_after_time", ads.timing["video"]["preload_after_time"]},
                      {"change_scene_max_counter", tavrin_settings.change_scene_max_counter}}) {
    name = "ads_panel";
    button_look look = this->look();
    look.columns = 1, look.width = button_width;
    add_buttons(list(), rows(), look);
    engine::events::listen(*this, "lib_ads_v2_event", [this](const engine::event& e) {
        if (short_timings_ && e.fields.value("phase", "") == "init") ads_.set_debug_params({{"min_time_between_ads", 5}});
    });
    engine::events::listen(*this, "rewarded_video_event", [](const engine::event& e) {
        if (e.fields.value("action", "") == "playback_ended") say(e.fields.value("success", false) ? "REWARD" : "NO REWARD");
    });
}

std::vector<list_button> ads_panel::rows() {
    const list_button line_end{};
    std::vector<list_button> all = {{"timings", "Short timings", [this] { return change_timings(); }}, line_end, line_end};
    const auto add = [&all](std::vector<list_button> more) { all.insert(all.end(), more.begin(), more.end()); };

    const engine::json networks =
        engine::files::data("data/ads/lib_ads_config.json").value(tavrin_settings.targetPlatform, engine::json::object());
    for (const auto& [network, is_used] : networks.items())
        if (is_used == true) add({{network, network + ": on", [this, network = network] { return switch_network(network); }}});
    if (!networks.empty()) add({line_end, line_end});

    add({{"init", "Init", [this] { ads_.init(); }},
         {"restart", "Restart ads", [this] { ads_.restart_ads(); }},
         {"remove", "Remove ads", [this] { ads_.remove_ads(); }},
         {"reset_times", "Reset times", [] { services::lib_ads.global_last_ad_shown = 0; }},
         {"loading_screen", "Loading screen", ad_loading_screen::show}});
    // Only kinds that this build has.
    if (auto& interstitials = ads_.interstitials; interstitials.ad_unit_enabled())
        add({{"preload_interstitial", "Preload interstitial", [&] { interstitials.preload(); }},
             {"show_interstitial", "Show interstitial", [&] {
                 if (!interstitials.show_interstitial(*interstitials.hook_names.begin())) say("NO INTERSTITIAL NOW");
             }},
             {"change_scene", "Change scene", [&] { interstitials.change_scene(*interstitials.hook_names.begin()); }}});
    if (auto& videos = ads_.rewarded_videos; videos.ad_unit_enabled())
        add({{"preload_video", "Preload video", [&] { videos.preload(); }},
             {"show_video", "Show video", [&] { videos.is_video_ready("", true) ? videos.show_video("") : say("NO VIDEO NOW"); }}});
    if (auto& banners = ads_.banners; banners.ad_unit_enabled())
        add({{"show_banner", "Show banner", [&] { banners.preload_in(0); }},
             {"hide_banner", "Hide banner", [&] { banners.hide(); }}});
    if (auto& panels = ads_.panels; panels.ad_unit_enabled())
        add({{"show_panel", "Show panel", [&] { panels.show_panel(); }}, {"hide_panel", "Hide panel", [&] { panels.hide_panel(); }}});
    add({line_end, line_end, {"network_panel", "Single networks", [this] { replace_by<network_panel>(ads_); }}});
    return all;
}

std::string ads_panel::change_timings() {
    short_timings_ = !short_timings_;
    restart_soon();
    return short_timings_ ? "Default timings" : "Short timings";
}

std::string ads_panel::switch_network(const std::string& network) {
    const bool on = ads_.switched_off.erase(network);
    if (!on) ads_.switched_off.insert(network);
    restart_soon();
    return network + (on ? ": on" : ": off");
}

void ads_panel::restart_soon() {
    create_timer("restart_ads", 4000, [this] {
        say("RESTARTING LIB_ADS");
        ads_.set_debug_params(short_timings_ ? short_timings : usual_timings_);
        ads_.restart_ads();
    });
}
