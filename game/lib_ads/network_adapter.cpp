/*
 * Drives an ad network's plug-in by a description in json: which function each step calls, with
 * which arguments, and what the plug-in's reports mean. Requests from the mediator pass through
 * call(), which fills in the arguments and gives up when a needed one is missing. Reports come
 * back through on_adsRequest, which translates them into the game's events. The results of loading
 * run through answer(), which also ends the waiting timer and keeps the flag for preloaded
 * rewarded videos. That flag serves networks whose readiness can't be asked directly.
 */
#include "game/lib_ads/network_adapter.hpp"

#include <algorithm>
#include <cctype>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/lib_ads/call_values.hpp"
#include "game/lib_ads/lib_ads_utils.hpp"

using engine::json;

namespace {

constexpr auto rewarded = "rewarded_video", banner = "banner";

json description(const std::string& provider) {
    const json& table = engine::files::data("data/ads/networks.json");
    const json network = table.at("networks").value(provider, json::object());
    // The shared functions and reports are the base, the network's own entries go over them, and
    // on the listed stores "on_bridge" goes over both. So a network states just its differences,
    // and a null removes something inherited.
    json made = {{"functions", table.at("functions")}, {"reports", table.at("reports")}};
    made.merge_patch(network);
    const json on_bridge = network.value("on_bridge", json::object());
    const auto stores = on_bridge.value("stores", std::vector<std::string>());
    if (std::ranges::count(stores, tavrin_settings.targetPlatform) > 0) made.merge_patch(on_bridge);
    const bool has_mediation = made.contains("mediation_plugin") && call_value("admob_mediation", {}) == true;
    if (has_mediation) made["plugin"] = made["mediation_plugin"];
    return made;
}

// How a plug-in calls a kind of ads, and how the mediator and the analytics do.
struct ad_type {
    // In this order: the type in the plug-in's reports, the game event to send, the beginning of
    // the name in the analytics, and the mediator's kind.
    const char *type, *event, *log, *kind;
};
constexpr ad_type types[] = {{"interstitial", "interstitial_event", "interstitial", "interstitial"},
                             {"rewardedVideo", "video_event", "rewarded", rewarded},
                             {"banner", "banner_event", "banner", banner},
                             {"native_ad", "native_ad_event", "native_ad", "native_ad"},
                             {"panelView", "panel_event", "panel", "panel"}};

const ad_type* type_of(const std::string& kind) {  // videos that can be skipped count as interstitials
    // Matches by beginning, so "interstitial_video" finds "interstitial". An unknown kind yields
    // the pointer past the table, which must not be read.
    return std::ranges::find_if(types, [&](const ad_type& one) { return kind.starts_with(one.kind); });
}

struct ad_action {
    const char* name;
    std::optional<bool> success = {};
};
// For a rewarded video "finished" means success, and "aborted" ends the playback without it. For
// other kinds such an end is simply "closed". A click has no action and gives an empty optional.
std::optional<ad_action> action_of(const std::string& report, bool is_video) {
    if (report == "displayed" || report == "closed") return {{report == "closed" ? "closed" : "displayed"}};
    if (report == "finished") return {{"playback_ended", true}};
    if (report == "clicked") return {};
    return is_video ? ad_action{"playback_ended", false} : ad_action{"closed"};  // "error", "aborted", "cancelled"
}

}  // namespace

network_adapter::network_adapter(std::string provider)
    : provider_(std::move(provider)), network_(description(provider_)) {
    if (network_.contains("bridge")) bridge_ = std::make_unique<bridge_function>(network_["bridge"]);
}

// Null wherever the network can't run in this build. A bridge takes the place of the store check;
// without one, Android stores need a real device, and "itunes" needs a network that isn't marked
// "only_android".
plugins::plugin* network_adapter::plugin() const {
    if (bridge_) return tavrin_settings.kardonEnterprise && bridge_->is_there() ? bridge_.get() : nullptr;
    const std::string& store = tavrin_settings.targetPlatform;
    const bool is_android = (store == "play" || store == "amazon" || store == "huawei") && !engine::device::simulator();
    const bool runs_here = is_android || (store == "itunes" && !network_.value("only_android", false));
    if (!tavrin_settings.kardonEnterprise || !runs_here) return nullptr;
    return plugins::find(network_.value("plugin", "plugin.tavrin.lib_ads." + provider_));
}

void network_adapter::say(const std::string& message) const {
    std::string tag = "LIB_ADS_" + provider_;
    std::ranges::transform(tag, tag.begin(), [](unsigned char letter) { return std::toupper(letter); });
    utils::log_line(tag, message, std::to_string(engine::clock::calendar()));
}

bool network_adapter::serves(const std::string& kind) const {
    // Banners are off only when the condition gives a plain false; another result, null included,
    // leaves them on.
    const bool is_off = kind == banner && call_value(network_.value("banners_if", "always"), {}) == false;
    return plugin() && network_.contains(kind) && !is_off;
}

bool network_adapter::is_asked(const std::string& kind, const char* step) const {
    return network_.value(kind, json::object()).contains(step);
}

json network_adapter::call(const ad_hook& hook, const char* step, plugins::listener told) {
    // A step without a function in the description throws here, whereas a step without arguments
    // is called with none.
    const json& function = network_.at("functions").at(hook.kind).at(step);
    return call(function, network_.at(hook.kind).value(step, json::array()), hook, std::move(told));
}

json network_adapter::call(const json& function, const json& arguments, const ad_hook& hook, plugins::listener told) {
    auto* const network = plugin();
    json values = json::array();
    for (std::string name : arguments) {
        // Three sorts of names: "if x" adds no value but drops the call unless x is true, "sid?"
        // may be null, and a plain name must have a value. So ["pid", "sid?"] with pid "a1" and no
        // sid sends ["a1", null], while a missing pid stops the call.
        const bool optional = name.ends_with('?');
        if (optional) name.pop_back();
        if (name.starts_with("if ")) {
            if (call_value(name.substr(3), hook) != true) return nullptr;
            continue;
        }
        values.push_back(call_value(name, hook));
        if (values.back().is_null() && !optional) return nullptr;
    }
    say(utils::as_text(function) + (network ? "" : " (no plug-in)"));
    // Null also stands for a call that didn't happen, so callers compare the result with true.
    if (!network || !network->has(function.get<std::string>())) return nullptr;
    // Reports may come long after the call. The test of self drops them once the adapter is gone,
    // which is also why listeners handed in here may capture a bare this.
    return network->call(function.get<std::string>(), values, [self = engine::ref(*this), told](const json& report) {
        if (self) told ? told(report) : self->on_adsRequest(report);
    });
}

json network_adapter::run(const json& step, const ad_hook& hook, plugins::listener told) {
    // The first element is the function and the rest are its arguments, so ["start", "pid"] calls
    // "start" with the hook's pid.
    return call(step.front(), json(step.begin() + 1, step.end()), hook, std::move(told));
}

void network_adapter::call_all(const char* step, const ad_hook& hook) {
    for (const json& one : network_.value(step, json::array())) run(one, hook, {});
}

void network_adapter::ask(const ad_hook& hook, std::function<void(bool)> then) {
    // If the call can't be made, then is never run, so whoever asks must not wait for a false.
    call(hook, "ask", [then = std::move(then)](const json& is_ready) { then(is_ready == true); });
}

void network_adapter::init(const std::vector<ad_hook>& hooks) {
    // The plug-in is started once, even when the mediator restarts and hands over new hooks.
    if (initialized_) return;
    // The list must not be empty; the mediator passes over networks without hooks. The ids come
    // from the first hook, or from the last one of the kind in "ids_of" if there is one.
    ad_hook all = hooks.front();
    for (const ad_hook& hook : hooks) {
        if (hook.kind == network_.value("ids_of", "")) all = hook;
    }
    for (const ad_hook& hook : hooks)
        if (hook.ids.contains("sid")) all.ids["sids"].push_back(hook.ids["sid"]);
    for (const char* kind : {banner, "interstitial", rewarded})
        if (std::ranges::count(hooks, kind, &ad_hook::kind) > 0) all.ids["kinds"].push_back(type_of(kind)->type);
    // Leaves before the flag is set, so a later init with a pid can still start the network.
    if (network_.value("init_waits_for_ids", false) && call_value("pid", all).is_null()) return;
    initialized_ = true;
    // Listens before the calls below, so that a report sent during the start isn't lost.
    if (const std::string event = network_.value("event", ""); !event.empty())
        engine::events::listen(*this, event, [this](const engine::event& told) { on_adsRequest(told.fields); });
    call_all("init", all);
}

// A network that is never asked to load has its ads by itself, and tells at once whether there is one.
void network_adapter::load(const ad_hook& hook) {
    if (!serves(hook.kind)) return;
    if (!is_asked(hook.kind, "load")) {
        const bool has_ad = is_ready(hook);
        // A banner has no separate moment for showing, so it appears as soon as it is known to be
        // there.
        if (has_ad && hook.kind == banner) call(hook, "show");
        return answer(hook.kind, has_ad);
    }
    const std::string function = network_.at("functions").at(hook.kind).at("load");
    if (!plugin()->has(function) && network_.value("refuses_missing_loads", false)) return answer(hook.kind, false);
    // The timer is set before the call, because a plug-in may answer during it, and that answer
    // has to find the timer to cancel.
    answer_in_time(hook);
    // Forgets an earlier readiness, so that it can't pass for the result of this load.
    if (hook.kind == rewarded && is_asked(rewarded, "ask")) rewarded_video_preloaded_ = false;
    call(with_test_id(hook), "load");
}

void network_adapter::show(const ad_hook& hook) {
    if (!serves(hook.kind)) return;
    const bool is_rewarded = hook.kind == rewarded, is_checked = is_rewarded && !network_.value("shows_unasked", false);
    // Here the readiness comes by callback, so the ad is shown from there; a negative or missing
    // answer shows nothing.
    if (!is_rewarded && is_asked(hook.kind, "ask"))
        return ask(hook, [this, hook](bool ready) { if (ready) call(hook, "show"); });
    if ((is_checked || is_asked(hook.kind, "ready")) && !is_ready(hook))
        return say(utils::as_text(hook.kind) + " not ready");
    // Showing uses up the preloaded video, so the flag must not vouch for another one.
    if (is_rewarded) rewarded_video_preloaded_ = false;
    call(hook, "show");
}

bool network_adapter::is_ready(const ad_hook& hook) {
    return is_asked(hook.kind, "ready") ? call(hook, "ready") == true : rewarded_video_preloaded_;
}

void network_adapter::hide(const ad_hook& hook, bool destroy) {
    if (!serves(hook.kind)) return;
    const json& functions = network_.at("functions").at(hook.kind);
    // Falls back on hiding where the description or the installed plug-in knows no way to destroy
    // the ad.
    const bool can_destroy = functions.contains("destroy") && plugin()->has(functions["destroy"].get<std::string>());
    call(hook, destroy && can_destroy ? "destroy" : "hide");
}

void network_adapter::on_system_event(const std::string& type) {
    if (type == "applicationExit")
        for (auto& [kind, wait] : waits_) wait.cancel();
    const json functions = network_.value("system", json::object());
    if (functions.contains(type)) call(functions[type], json::array(), {});
    // A preloaded video may have changed while the game was away, so the flag is asked for anew.
    // The hook made for this carries a kind but no ids.
    if (type == "applicationResume" && is_asked(rewarded, "ask")) {
        ad_hook video;
        video.kind = rewarded;
        ask(video, [this](bool ready) { rewarded_video_preloaded_ = ready; });
    }
}

void network_adapter::on_adsRequest(const json& report) {
    const auto text = [&](const char* key) { return report.contains(key) ? utils::as_text(report.at(key)) : ""; };
    if (!report.is_object() || report.value("provider", json(provider_)) != provider_) return;
    // Plug-ins put the state under either key; joined, a missing one adds nothing, so phase
    // "loaded" alone gives "loaded".
    const std::string status = text("status") + text("phase");
    if (text("type") == "init" && status == "success") return call_all("when_started", {});
    const auto type = std::ranges::find(types, text("type"), &ad_type::type);
    if (type == std::end(types)) return;
    // A status that the description gives no meaning is dropped, without a log or an event.
    const json meaning = network_.at("reports").value(type->type, json::object()).value(status, json());
    if (!meaning.is_string()) return;

    // A "rewardedVideo" report that means "finished" is logged as "rewarded_finished", then goes
    // out as "video_event" with the action "playback_ended" and success true.
    lib_ads_utils::log(provider_, std::string(type->log) + "_" + meaning.get<std::string>());
    const bool loaded = meaning == "loaded";
    if (loaded || meaning == "noads") return answer(type->kind, loaded, report.value("info", json()));
    const auto action = action_of(meaning, type->kind == std::string(rewarded));
    if (!action) return;
    json fields = {{"provider", provider_}, {"action", action->name}};
    if (action->success) fields["success"] = *action->success;
    engine::events::dispatch({type->event, std::move(fields)});
}

void network_adapter::answer(const std::string& kind, bool success, const json& info) {
    if (kind == rewarded) rewarded_video_preloaded_ = success;
    const ad_type& type = *type_of(kind);
    // Stored under the table's kind, so that a load of "interstitial_video" and the report for
    // "interstitial" share one timer.
    waits_[type.kind].cancel();
    json fields = {{"provider", provider_}, {"action", kind == banner ? "show" : "preload"}, {"success", success}};
    // The reason for a failure is left out for banners and rewarded videos.
    if (!success && !info.is_null() && kind != banner && kind != rewarded) fields["info"] = info;
    engine::events::dispatch({type.event, std::move(fields)});
}

// For a network that now and then forgets to answer: then what it holds is the answer.
void network_adapter::answer_in_time(const ad_hook& hook) {
    const double seconds = network_.value("answer_within", json::object()).value(tavrin_settings.targetPlatform, 0.0);
    if (seconds == 0) return;
    engine::timer& wait = waits_[type_of(hook.kind)->kind];
    // A newer load of the same kind replaces the wait of the one before.
    wait.cancel();
    wait = engine::start_timer(*this, seconds * 1000, [this, hook] {
        const json& function = network_.at("functions").at(hook.kind).at("ready");
        // Asks "ready" with the arguments of "load", and anything but true counts as a failed
        // load.
        answer(hook.kind, call(function, network_.at(hook.kind).at("load"), hook) == true);
    });
}

// The network's published ids for tests, one after the other.
ad_hook network_adapter::with_test_id(const ad_hook& hook) {
    const json ids = network_.value("test_ids", json::object()).value(hook.kind, json::array());
    if (!tavrin_settings.huawei_ads_test_ids || ids.empty() || call_value("pid", hook).is_null()) return hook;
    ad_hook tested = hook;
    // Counts separately for each kind and starts over at the end: three ids are used in the order
    // 0, 1, 2, 0. The caller's hook stays as it is, since the id goes into a copy.
    tested.ids["pid"] = ids[test_ids_[hook.kind]++ % ids.size()];
    return tested;
}
