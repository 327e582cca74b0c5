/*
 * Decides whether ads may run, obtains the settings and hands their ad units to the networks and
 * to the four kinds of ads. Control goes from init through the quality check to start_library,
 * which uses stored settings or downloads newer ones; both ways end in on_settings_updated. There
 * the units are sorted first, then the networks get their start timers, and last the kinds start,
 * told how long the networks need. The flag initialized_ guards against a second start, and
 * shut_down clears it so that init can run again. Adapters outlive such restarts, while their
 * hooks are filled anew.
 */
#include "game/lib_ads/lib_ads_v2.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/files.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/services/consent.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/waits.hpp"
#include "game/lib_ads/ad_counter.hpp"
#include "game/lib_ads/ad_sound.hpp"
#include "game/lib_ads/advertising_id.hpp"
#include "game/lib_ads/lib_ads_utils.hpp"
#include "game/lib_ads/network_adapter.hpp"

using engine::json;

namespace {

void tell(const char* phase, const char* result = "", const char* info = "") {
    utils::print_debug("LIB_ADS_V2", phase, result, info);
    engine::events::dispatch({"lib_ads_v2_event", {{"phase", phase}, {"result", result}, {"info", info}}});
}

// Later layers win: the common block, then the one for debug builds, then preload times that the
// build itself sets, and last the block for ironSource mediation. In a merge patch a null takes
// the key away instead of storing null.
json read_timing() {
    const json& blocks = engine::files::data("data/ads/timing.json");
    json timing = blocks.at("all");
    if (tavrin_settings.debug) timing.merge_patch(blocks.at("debug"));
    const json build = record::write(tavrin_settings);
    for (const std::string kind : {"banner", "interstitial", "video", "panel"})
        if (const auto set = build.find("preload_time_" + kind); set != build.end())
            timing[kind]["preload_after_time"] = *set;
    if (tavrin_settings.ironsource_mediation) timing.merge_patch(blocks.at("ironsource_mediation"));
    return timing;
}

// Which networks this build may use.
bool in_provider_set(const std::string& provider) {
    const std::string& mode = tavrin_settings.ads_provider_mode;
    if (mode == "fyber") return provider == "fyber" || provider == "admob";
    if (mode == "appodeal") return provider == "appodeal" || provider == "chartboost";
    // This look-up counts in "config" mode alone. A store or network that the file doesn't list is
    // refused, and so is everything under an unknown mode.
    const json& stores = engine::files::data("data/ads/lib_ads_config.json");
    return mode == "config" && stores.value(tavrin_settings.targetPlatform, json::object()).value(provider, false);
}

std::unique_ptr<ads_provider> new_network(const std::string& provider) {
    // The house is tested first, so its ads stay real even where the build simulates the networks.
    if (provider == waterfall::house) return new_house_network();
    if (tavrin_settings.force_simulated_ads) return new_simulated_network(provider);
    return std::make_unique<network_adapter>(provider);
}

// Two networks have changed their plug-in: the settings name the hooks of the new one differently. And ids of the third
// kind belong to the house's own ads.
void use_present_names(ad_hook& hook) {
    auto& provider = hook.provider;
    const std::string house_ad = hook.ids.value("tid", "");
    // The old names have to be renamed in the same if-chain as the new ones. As separate steps,
    // "mobvista3" could turn into "mobvista" and then be marked as disabled too.
    if (provider == "mobvista" || provider == "superawesome") provider += "_disabled";
    else if (provider == "mobvista3") provider = "mobvista";
    else if (provider == "superawesome2") provider = "superawesome";
    // A chartboost hook with a "tid" changes hands here, and that id replaces both "pid" and
    // "sid". This must come before is_allowed, which judges the final provider and pid.
    if (provider != "chartboost" || house_ad.empty()) return;
    provider = waterfall::house;
    hook.ids["pid"] = hook.ids["sid"] = house_ad;
}

// Answers once the service that watches over the quality of ads runs, or at once without it.
void start_quality_check(std::function<void()> then) {
    const bool wanted = tavrin_settings.ironsource_adquality && !engine::device::simulator();
    auto* const plugin = wanted ? plugins::find_service("plugin.tavrin.ironsource.adquality") : nullptr;
    // Where a plug-in is found that isn't initialized yet, the start of the ads waits for its
    // answer to "init", whatever that answer says.
    if (!plugin || plugin->call("is_initialized") == true) return then();
    json options = {{"app_key", tavrin_settings.ironsource_adquality_app_key}};
    if (tavrin_settings.debug) options["log_level"] = "VERBOSE";
    plugin->call("init", options, [then](const json&) { then(); });
}

}  // namespace

// The system events are listened to from the first tick of the timer on, a second after
// construction, just before init has its first try.
lib_ads_v2::lib_ads_v2() : timing(read_timing()), show_rewarded(tavrin_settings.force_show_rewarded) {
    autoinit_timer_ = engine::start_timer(*this, 1000, [this] {
        engine::events::listen(*this, "system", [this](const engine::event& e) { on_system_event(e.fields.value("type", "")); });
        init();
    });
}

void lib_ads_v2::init() {
    if (!tavrin_settings.showAds && !show_rewarded) return tell("init", "ads_disabled", "ads_disabled");
    const bool on_simulator = engine::device::simulator() && !debug_params_.value("skip_simulator_check", false);
    if (on_simulator && !tavrin_settings.force_simulated_ads) return tell("init", "ads_disabled", "is_simulator");
    if (tavrin_settings.ads_provider_mode.empty()) return tell("init", "ads_disabled", "no_provider_mode");
    // Without consent init leaves here and remembers it, so that started() tries again whenever it
    // is asked. Nothing before this point has touched a network.
    auto_reinit_mode_ = !services::lib_cmp.can_display_ads();
    if (auto_reinit_mode_ || initialized_) return;
    // Set before the quality check, which may answer later: a second init in the meantime finds
    // the flag and doesn't start everything twice.
    initialized_ = true;
    tell("pre_init");
    advertising_id::prepare();
    // The reference is tested when the answer comes, since the mediator may be gone by then.
    start_quality_check([self = engine::ref(*this)] { if (self) self->start_library(); });
}

// True from the moment that init has passed its checks, so the settings may still be on their way.
bool lib_ads_v2::started() {
    if (!initialized_ && auto_reinit_mode_) init();
    return initialized_;
}

void lib_ads_v2::start_library() {
    const auto now = engine::clock::calendar();
    // The start counts as the moment of the last ad and of the last suspension, which keeps times
    // from an earlier run out of both reckonings.
    last_suspended_ = services::lib_ads.global_last_ad_shown = now;
    // Clears timers and a download that a previous start may have left, before new ones are made.
    stop();
    settings_.load_settings();
    const json last_update = data.get_data("last_update");
    // Debug builds ask the server at every start unless a debug parameter forbids it. Others keep
    // what they have until the interval is over: with 6 hours that is 3600 * 6 = 21600 seconds
    // after "last_update".
    const bool up_to_date = !tavrin_settings.debug && last_update.is_number() &&
                            !waits::have_passed(3600 * settings_.hours_between_updates(), last_update.get<double>());
    if (up_to_date || debug_params_.value("get_remote_settings_disabled", false)) return on_settings_updated();
    get_remote_settings();
}

void lib_ads_v2::get_remote_settings() {
    std::string address = settings_.address();
    // Swaps the part before the question mark and keeps the query, so another server gets the same
    // parameters.
    if (debug_params_.contains("download_settings_url")) address.replace(0, address.find('?'), debug_params_["download_settings_url"]);
    download_ = engine::get(*this, address, [this](const engine::answer& got) {
        if (!got.error) {
            data.set_data("last_update", engine::clock::calendar());
            settings_.store(got.body);
        }
        // Runs after a failed download or a refused answer too; then the settings loaded at the
        // start stay in force.
        on_settings_updated();
    });
}

void lib_ads_v2::on_settings_updated() {
    // Leaves without an "initialized" event, as hooks() may not be called on invalid settings.
    if (!settings_.valid()) return;
    min_time_between_ads_ = settings_.min_time_between_ads();
    // Comes second so that a positive time of the build overrides the one from the settings.
    set_min_time_between_ads(tavrin_settings.time_between_ads);
    parse_settings();
    const double delay = init_providers();
    for (served_ads* kind : kinds()) kind->start(delay);
    tell("init", "initialized");
}

void lib_ads_v2::set_min_time_between_ads(std::optional<double> seconds) {
    // An empty optional compares as less than any number, so it fails this test just like zero and
    // negative times.
    if (seconds > 0) min_time_between_ads_ = *seconds;
}

void lib_ads_v2::set_debug_params(const json& params) {
    if (!tavrin_settings.debug) return;
    // Parameters add up over several calls. Those below fall back on the present value, so leaving
    // one out changes nothing.
    debug_params_.update(params);
    for (const std::string kind : {"interstitial", "video"}) {
        json& times = timing.at(kind);
        times["preload_after_time"] = params.value(kind + "_preload_after_time", times["preload_after_time"]);
        times["cap_restart_delay"] = params.value(kind + "_preload_delay", times["cap_restart_delay"]);
    }
    min_time_between_ads_ = params.value("min_time_between_ads", min_time_between_ads_);
    auto& changes = interstitials.change_scene_max_counter;
    changes = params.value("change_scene_max_counter", changes);
}

// The general checks come first: the provider belongs to this build, isn't switched off, and the
// hook has a pid, which simulated ads can do without. Then the kind decides, and an unknown kind
// is refused. Interstitials also need at least one placement, or there would be nowhere to show
// them.
bool lib_ads_v2::is_allowed(const ad_hook& hook) const {
    const auto& build = tavrin_settings;
    const bool has_id = hook.ids.value("pid", "") != "" || build.force_simulated_ads;
    if (!in_provider_set(hook.provider) || switched_off.contains(hook.provider) || !has_id) return false;
    if (hook.kind == "rewarded_video") return !build.rewarded_videos_disabled && (build.showAds || show_rewarded);
    if (hook.kind == "banner") return !build.banners_disabled && build.showAds;
    if (hook.kind == "panel") return build.showAds;
    const bool is_interstitial = hook.kind == "interstitial" || hook.kind == "interstitial_video";
    return is_interstitial && !interstitials.hook_names.empty() && build.showAds;
}

void lib_ads_v2::parse_settings() {
    // The adapters stay, but network_of answers null for them until their start timers have run
    // again.
    for (auto& [provider, network] : networks_) network.hooks.clear(), network.initialized = false;
    lib_ads_utils::gdpr_request = settings_.is_eu();
    // Must be set before the loop, because is_allowed looks at these names when it judges
    // interstitials.
    interstitials.hook_names = settings_.placements();

    std::map<served_ads*, std::vector<ad_hook>> units;
    for (ad_hook& hook : settings_.hooks()) {
        use_present_names(hook);
        if (!is_allowed(hook)) continue;
        // Every permitted hook is filed twice: under its network, which needs its ids to start,
        // and under its kind, which takes turns among the networks.
        network_named(hook.provider).hooks.push_back(hook);
        units[served(hook.kind)].push_back(hook);
    }
    // A kind without units gets an empty list, and so loses those of earlier settings.
    for (served_ads* kind : kinds()) kind->fill(std::move(units[kind]));
}

lib_ads_v2::network& lib_ads_v2::network_named(const std::string& provider) {
    network& named = networks_[provider];
    if (!named.lib) named.lib = new_network(provider);
    return named;
}

served_ads* lib_ads_v2::served(const std::string& kind) {
    if (kind == "rewarded_video") return &rewarded_videos;
    if (kind == "banner") return &banners;
    if (kind == "panel") return &panels;
    return &interstitials;                             // also videos that can be skipped
}

// A second apart, so that they don't all work at once.
double lib_ads_v2::init_providers() {
    provider_init_timers_.clear();
    // Networks start in the order of their names. Three with hooks start after 0, 1000 and 2000
    // ms, and the answer is 2 seconds; with none it is 0 rather than -1.
    for (auto& [provider, network] : networks_) {
        if (!network.lib || network.hooks.empty()) continue;
        const double delay = 1000 * double(provider_init_timers_.size());
        // The timer may keep this reference, since entries of a std::map stay in place when others
        // are added, and none is erased.
        provider_init_timers_.push_back(engine::start_timer(*this, delay, [&network = network] {
            network.lib->init(network.hooks);
            network.initialized = true;
        }));
    }
    return std::max(0.0, double(provider_init_timers_.size()) - 1);
}

ads_provider* lib_ads_v2::network_of(const ad_hook& hook) const {
    const auto found = networks_.find(hook.provider);
    const bool runs = found != networks_.end() && found->second.initialized && found->second.lib->serves(hook.kind);
    // An initialized entry has an adapter for certain, as the flag is set right after that
    // adapter's init.
    return runs ? found->second.lib.get() : nullptr;
}

void lib_ads_v2::stop() {
    autoinit_timer_.cancel();
    download_.cancel();
    for (auto& timer : provider_init_timers_) timer.cancel();
    for (served_ads* kind : kinds()) kind->stop();
}

void lib_ads_v2::shut_down() {
    stop();
    banners.hide(true);
    panels.hide(true);
    initialized_ = false;
}

void lib_ads_v2::remove_ads() {
    // Comes before the restart below: with showAds off, init goes on for show_rewarded alone and
    // is_allowed lets no other kind through.
    tavrin_settings.showAds = false;
    shut_down();
    tell("ads_removed");
    if (show_rewarded) init();
}

void lib_ads_v2::restart_ads() {
    shut_down();
    init();
}

void lib_ads_v2::on_system_event(const std::string& type) {
    // Adapters hear of events even before their init, as soon as they exist.
    for (const auto& [provider, network] : networks_)
        if (network.lib) network.lib->on_system_event(type);
    const auto now = engine::clock::calendar();
    if (type == "applicationSuspend") last_suspended_ = now;
    // The comparison is strict: with a limit of 600, being away for 600 changes nothing and 601
    // restarts the ads, which also checks the age of the settings again.
    const bool was_long_away = double(now - last_suspended_) > timing.at("reinit_suspend_time").get<double>();
    if (type == "applicationResume" && was_long_away && initialized_) restart_ads();
}

// The house's own ads don't count.
void lib_ads_v2::displayed(const std::string& provider) {
    if (provider == waterfall::house) return;
    ad_sound::off();
    // The comma expression logs the milestone and then answers true, whatever logEvent gives back.
    const auto tell = [](const std::string& milestone) { return utils::logEvent(milestone, json::object()), true; };
    data.set_data("ads_counter", ad_counter::count(data.get_data("ads_counter"), 50, tell));
}
