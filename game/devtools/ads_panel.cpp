/*
 * Builds a scrolling column of buttons that work the ad mediator directly and tell in red text
 * what came of it. The table is made once, in the constructor, from the platform's config and from
 * the kinds of ads that are enabled at that moment. Switching timings or networks only notes the
 * change and calls restart_soon(), which later sets the timings and restarts the mediator. From
 * then on the listener for the "init" phase also sets the least time between ads.
 */
#include "game/devtools/ads_panel.hpp"

#include "engine/files.hpp"
#include "engine/stage.hpp"
#include "game/devtools/network_panel.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/lib_ads/ad_loading_screen.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"
#include "game/ui/osd.hpp"

namespace {

constexpr float button_width = 140;

// Must have the same keys as usual_timings_: a key that is only here would keep its short value
// after a change back.
const engine::json short_timings = {
    {"interstitial_preload_after_time", 2}, {"video_preload_after_time", 3}, {"change_scene_max_counter", 0}};

void say(const std::string& words) {
    osd::show({.text = words, .size = 14, .color = {1, 0, 0}, .x = engine::content_width / 2, .y = engine::content_height / 2,
               .distance = 160, .fadeout_delay = 3000});
}

void print_road_map(const lib_ads_v2& ads) {
    for (const served_ads* kind : std::initializer_list<const served_ads*>{&ads.interstitials, &ads.rewarded_videos, &ads.banners, &ads.panels})
        for (const ad_hook& hook : kind->road_map().hooks())
            utils::log_line("LIB_ADS", hook.kind + " " + utils::as_text(hook.priority) + ": " + hook.provider + ", shown " +
                                           utils::as_text(hook.displayed) + " of " + utils::as_text(hook.cap));
}

}  // namespace

// The usual timings are copied before any button can change them, so that the short ones can be
// undone. Two of them come from the mediator, the third from tavrin_settings. ads_ must stay
// declared before admob_, whose initialiser uses it.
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
        // Until this panel has caused a restart, the mediator keeps its own value. After that each
        // "init" sets 5 with short timings and 45 without.
        if (restarted_ && e.fields.value("phase", "") == "init")
            ads_.set_debug_params({{"min_time_between_ads", short_timings_ ? 5 : 45}});
    });
    engine::events::listen(*this, "rewarded_video_event", [](const engine::event& e) {
        // An event that doesn't mention success counts as no reward.
        if (e.fields.value("action", "") == "playback_ended") say(e.fields.value("success", false) ? "REWARD" : "NO REWARD");
    });
}

// The actions live on in the buttons after this function has returned. Those below that capture by
// reference are bound to parts of the mediator and not to locals, so they hold for as long as the
// mediator exists.
std::vector<list_button> ads_panel::rows() {
    const list_button line_end{};
    // An entry without an action ends a line. In a single column two of them after a button leave
    // one empty line between the groups.
    std::vector<list_button> all = {{"timings", "Short timings", [this] { return change_timings(); }}, line_end, line_end};
    const auto add = [&all](std::vector<list_button> more) { all.insert(all.end(), more.begin(), more.end()); };

    // A platform that the config doesn't list gives an empty object, and so neither buttons nor a
    // gap for them.
    const engine::json networks =
        engine::files::data("data/ads/lib_ads_config.json").value(tavrin_settings.targetPlatform, engine::json::object());
    // Only a plain true counts as used. The name is copied into the action, as the loop's own
    // variable is gone by the time of a press.
    for (const auto& [network, is_used] : networks.items())
        if (is_used == true) add({{network, network + ": on", [this, network = network] { return switch_network(network); }}});
    if (!networks.empty()) add({line_end, line_end});

    add({{"init", "Init", [this] { ads_.init(); }},
         {"restart", "Restart ads", [this] { ads_.restart_ads(); }},
         {"remove", "Remove ads", [this] { ads_.remove_ads(); }},
         {"reset_times", "Reset times", [this] { services::lib_ads.global_last_ad_shown = 0, ads_.data.forget_times(); }},
         {"road_map", "Print roadmap", [this] { print_road_map(ads_); }},
         {"download", "Download settings", [this] { ads_.get_remote_settings(); }},
         {"loading_screen", "Loading screen", ad_loading_screen::show}});
    // Only kinds that this build has.
    if (auto& interstitials = ads_.interstitials; interstitials.ad_unit_enabled())
        add({{"preload_interstitial", "Preload interstitial", [&] { interstitials.preload(); }},
             {"show_interstitial", "Show interstitial", [&] {
                 // The first hook name stands for them all, so there must be at least one.
                 if (!interstitials.show_interstitial(*interstitials.hook_names.begin())) say("NO INTERSTITIAL NOW");
             }},
             {"bad_hook", "Interstitial BAD HOOK", [&] {
                 // Tries a name that is not meant to be a hook, to see whether the mediator turns
                 // it down.
                 say(interstitials.show_interstitial("i_am_a_bad_hook_name") ? "SHOWN ALL THE SAME" : "REFUSED");
             }},
             {"change_scene", "Change scene", [&] { interstitials.change_scene(*interstitials.hook_names.begin()); }},
             {"house_ready", "Interstitial ready", [this] { ask_house_network(); }}});
    if (auto& videos = ads_.rewarded_videos; videos.ad_unit_enabled())
        add({{"preload_video", "Preload video", [&] { videos.preload(); }},
             {"is_video_ready", "Is video ready", [&] { say(videos.is_video_ready("", true) ? "VIDEO READY" : "NO VIDEO NOW"); }},
             {"show_video", "Show video", [&] { videos.is_video_ready("", true) ? videos.show_video("") : say("NO VIDEO NOW"); }}});
    if (auto& banners = ads_.banners; banners.ad_unit_enabled())
        add({{"show_banner", "Show banner", [&] { banners.preload_in(0); }},
             {"hide_banner", "Hide banner", [&] { banners.hide(); }},
             {"next_banner", "Show NEXT banner", [&] { banners.show_next(); }},
             {"keep_hidden", "Keep banner hidden: false", [&] {
                 // The state is read back after the change, and the text returned becomes the
                 // button's new label.
                 banners.keep_hidden(!banners.is_kept_hidden());
                 return std::string("Keep banner hidden: ") + (banners.is_kept_hidden() ? "true" : "false");
             }},
             {"house_banner", "Tavrin banner", [] { say("HOUSE BANNERS ARE OFF"); }}});
    if (auto& panels = ads_.panels; panels.ad_unit_enabled())
        add({{"show_panel", "Show panel", [&] { panels.show_panel(); }}, {"hide_panel", "Hide panel", [&] { panels.hide_panel(); }}});
    add({line_end, line_end});
    add(banner_rows());
    add({line_end, line_end, {"network_panel", "Single networks", [this] { replace_by<network_panel>(ads_); }}});
    return all;
}

// It has no plug-in, so it has no buttons among the single networks.
void ads_panel::ask_house_network() {
    auto* const house = ads_.network_named(waterfall::house).lib.get();
    // Without a library, or with any answer other than true, the network counts as not ready.
    const bool is_ready = house && house->run({"is_interstitial_loaded"}, ad_hook(), {}) == true;
    say(is_ready ? "interstitial ready: true" : "interstitial ready: false");
}

std::vector<list_button> ads_panel::banner_rows() {
    // `size` is captured by value, since the action outlives the table. An empty object names no
    // size, and the message then says SMART.
    const auto row = [this](const char* name, const char* label, const engine::json& size) {
        return list_button{name, label, [this, size] {
            admob_.load_banner(size);
            say("show banner: " + size.value("banner_size", "SMART") + " - " + admob_.banner_edge());
        }};
    };
    const auto custom = [](int height) -> engine::json {
        return {{"banner_size", "CUSTOM"}, {"banner_width", 320}, {"banner_height", height}};
    };
    return {{"banner_destroy", "Destroy banner", [this] { admob_.hide_banner(true), say("destroy banner"); }},
            {"banner_pos", "Banner pos: top", [this] {
                 // Turned before banner_edge() is asked, so that the message names the new edge.
                 // The text that comes back also renames the button.
                 const std::string label = admob_.turn_banners();
                 say("set banner pos: " + admob_.banner_edge());
                 return label;
             }},
            row("banner_smart", "Banner - smart", engine::json::object()),
            row("banner_banner", "Banner - banner", {{"banner_size", "BANNER"}}),
            row("banner_full", "Banner - full", {{"banner_size", "FULL_BANNER"}}),
            row("banner_leaderboard", "Banner - lderbrd", {{"banner_size", "LEADERBOARD"}}),
            row("banner_custom", "Banner - custom", custom(50)),
            row("banner_custom1", "Banner - 320 x 40", custom(40))};
}

// The button is named after what the next press will do, not after what holds now: the first press
// turns short timings on and leaves the label "Default timings".
std::string ads_panel::change_timings() {
    short_timings_ = !short_timings_;
    say(short_timings_ ? "setting short timings" : "setting default timings");
    restart_soon();
    return short_timings_ ? "Default timings" : "Short timings";
}

std::string ads_panel::switch_network(const std::string& network) {
    // erase() returns how many names it removed. 1 means that the network was off and is on again;
    // 0 means that it was on, so its name is added to those switched off. Two presses therefore
    // lead back to the start.
    const bool on = ads_.switched_off.erase(network);
    if (!on) ads_.switched_off.insert(network);
    say(network + (on ? " enabled" : " disabled"));
    restart_soon();
    return network + (on ? ": on" : ": off");
}

void ads_panel::restart_soon() {
    // The timer keeps one name, so that a further change starts the wait again: presses at 0 and 3
    // seconds give a single restart at 7.
    create_timer("restart_ads", 4000, [this] {
        say("RESTARTING LIB_ADS");
        // Set before the restart, as the listener in the constructor checks it when "init"
        // arrives. The timings go in first too, so that the mediator starts with them.
        restarted_ = true;
        ads_.set_debug_params(short_timings_ ? short_timings : usual_timings_);
        ads_.restart_ads();
    });
}
