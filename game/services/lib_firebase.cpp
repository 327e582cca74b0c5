/*
 * Passes calls for remote config, installation data and analytics on to a Firebase plug-in, and
 * does without it where it isn't found. The helpers differ in what they tell: ask_firebase logs
 * the operation and returns the answer, fetch reports a status to a callback, and hand_over logs
 * nothing. Each call looks the plug-in up again, so no pointer to it is kept here.
 */
#include "game/services/lib_firebase.hpp"

#include <memory>

#include "engine/timers.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/services/analytics.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace {

plugins::plugin* firebase() { return plugins::find_service("plugin.tavrin.firebase"); }

// Without the plug-in the result is a null json and `told` is never called, so whoever relies on
// an answer must check first, as fetch does.
engine::json ask_firebase(std::string_view operation, const engine::json& arguments = {}, plugins::listener told = {}) {
    auto* plugin = firebase();
    utils::print_debug("LIB_FIREBASE", operation, plugin ? "" : "firebase not initialised");
    return plugin ? plugin->call(operation, arguments, std::move(told)) : engine::json();
}

void fetch(std::string_view operation, lib_firebase::fetched callback) {
    const auto* plugin = firebase();
    if (!callback) callback = [](const std::string&, const std::string&) {};
    // This failure reaches the callback before fetch returns, so callers must be ready for it at
    // once.
    if (!plugin || !plugin->has(operation)) return callback("failed", "");
    ask_firebase(operation, {}, [callback](const engine::json& status) { callback(utils::as_text(status), ""); });
}

// The service logs the answer itself.
void ask_installation(std::string_view operation) {
    // An operation that the plug-in lacks is passed over without a line in the log.
    const auto* plugin = firebase();
    if (plugin && plugin->has(operation)) ask_firebase(operation, {}, [](const engine::json&) {});
}

// Leaves no line in the log, which is part of every error report.
template <class... Values>
void hand_over(std::string_view operation, const Values&... values) {
    // The values arrive as one array in their order: LogEvent gets the name and then the
    // parameters, init an empty array.
    if (auto* plugin = firebase()) plugin->call(operation, engine::json::array({values...}));
}

}  // namespace

void lib_firebase::init_remote_config() { ask_firebase("init_remote_config"); }
void lib_firebase::fetch_remote_config(fetched callback) { fetch("fetch_remote_config", std::move(callback)); }
void lib_firebase::remote_config_fetch_only(fetched callback) { fetch("remote_config_fetch_only", std::move(callback)); }
void lib_firebase::activate_last_fetched(fetched callback) { fetch("activate_last_fetched_remote_config", std::move(callback)); }
void lib_firebase::set_remote_config_defaults(const json& table) { ask_firebase("set_remote_config_defaults", table); }
void lib_firebase::set_remote_config_cache_expiration(const json& value) { ask_firebase("set_remote_config_cache_expiration", value); }

engine::json lib_firebase::get_remote_config_value(std::string_view key, std::string_view kind) {
    return ask_firebase("get_remote_config_value", {{"key", key}, {"kind", kind}});
}

void lib_firebase::get_firebase_installation_id() { ask_installation("get_firebase_installation_id"); }
void lib_firebase::get_firebase_installation_auth_token() { ask_installation("get_firebase_installation_auth_token"); }

// The plug-in is looked for when an event comes, not here; events that find none are dropped.
void lib_firebase::carry_analytics() {
    auto& analytics = services::firebase_analytics;
    analytics.init = [] { hand_over("init"); };
    analytics.LogEvent = [](std::string_view name, const json& params) { hand_over("LogEvent", name, params); };
    analytics.LogEvent_typed = [](std::string_view name, const json& params) { hand_over("LogEvent_typed", name, params); };
    analytics.LogError = [](const std::string& report) { hand_over("LogError", report); };
    analytics.LogScreen = [](std::string_view screen) { hand_over("LogScreen", screen); };
}

// Whoever is first, the answer or the clock, ends the wait of the other.
void lib_firebase::fetch_remote_config_with_timeout(fetched callback, std::optional<double> seconds) {
    struct wait : engine::mortal {};
    // The timer and the answer share this holder. Whoever comes first empties it, and an empty one
    // tells the other that all is over.
    const auto waiting = std::make_shared<std::unique_ptr<wait>>(std::make_unique<wait>());
    const auto once = [waiting, callback](const std::string& status, const std::string& why) {
        if (!*waiting) return;
        // Taken out before the callback runs, so that a second report finds the holder empty even
        // if the callback itself causes it.
        const auto over = std::move(*waiting);
        if (callback) callback(status, why);
    };
    if (!seconds) seconds = tavrin_settings.firebase_remote_config_timeout;
    // What is tested is whether there is a limit, not its value: 0 still starts a timer. 2.5
    // seconds become 2500 ms.
    if (seconds) engine::start_timer(**waiting, *seconds * 1000, [once] { once("failed", "fetch timeout"); });
    // This must follow the timer: without the plug-in fetch fails at once and empties the holder,
    // and **waiting would then go through a null pointer.
    fetch("fetch_remote_config", once);
}
