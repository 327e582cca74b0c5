/*
 * Passes the first start, displayed advertisements and chosen analytics events on to a tracking
 * plug-in. init starts the plug-in, then subscribes the handlers, then reports the first start;
 * what they send goes through log_event. tracker is asked anew at each call, so a build with the
 * service switched off sends nothing. The first-start mark and the advertisement counters share
 * one file.
 */
#include "game/services/lib_singular.hpp"

#include <algorithm>
#include <utility>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/lib_ads/ad_counter.hpp"

namespace {

using engine::json;

constexpr auto first_open_file = "singular.json";

// Listeners are registered for an owner, and free functions have none; this static one lasts until
// the program ends.
engine::mortal& owner() {
    static engine::mortal only;
    return only;
}

// On a desktop it takes everything, so that what is counted can be seen, and sends nothing.
struct substitute final : plugins::plugin {
    // log_impression_ironsource is not among them, so log_impression returns false on a desktop.
    bool has(std::string_view operation) const override { return operation == "init" || operation == "log_event"; }
    json call(std::string_view operation, const json&, plugins::listener) override {
        utils::print_debug("LIB_SINGULAR", "WARNING: Singular." + std::string(operation) + " not available on simulator");
        return {};
    }
};

plugins::plugin* tracker() {
    static substitute on_simulator;
    if (!tavrin_settings.singular_enabled) return nullptr;
    return engine::device::simulator() ? &on_simulator : plugins::find_service("plugin.tavrin.singular");
}

void remember_first_open() {
    // That the file exists is the mark, whatever it holds. Anything that writes it earlier,
    // count_displayed included, would keep first_open from being sent.
    if (utils::fileExists(first_open_file)) return;
    const auto now = engine::clock::calendar();
    lib_singular::log_event("first_open", {{"_timestamp", now}});
    utils::saveTable({{"first_open", now}}, first_open_file);
}

void count_displayed() {
    // The whole table is loaded and written back, so the first_open time beside the counter
    // survives.
    json told = utils::loadTable(first_open_file);
    if (!told.is_object()) told = json::object();
    told["ads_counter"] = ad_counter::count(told["ads_counter"], 20, [](const std::string& name) { return lib_singular::log_event(name); });
    utils::saveTable(told, first_open_file);
}

// The house's own advertisements count, but nobody else hears of them.
void on_ad(const engine::event& event) {
    if (event.fields.value("action", "") != "displayed") return;
    count_displayed();
    const std::string provider = event.fields.value("provider", "");
    if (provider == "tavrin") return;
    const char* const kind = event.name == "video_event" ? "rewarded" : "interstitial";
    lib_singular::log_event("ad_displayed", {{"network", provider}, {"ad_type", kind}});
}

void on_analytics(const engine::event& event) {
    const std::string name = event.fields.value("log_name", "");
    if (std::ranges::count(tavrin_settings.singular_forwarded_events, name) == 0) return;
    json data = {{"_timestamp", engine::clock::calendar()}};
    // A parameter may come plain or wrapped: 7 and {"value": 7} both become 7, and an object
    // without a value becomes null.
    if (const auto params = event.fields.find("log_params"); params != event.fields.end() && params->is_object())
        for (const auto& [key, value] : params->items()) data[key] = value.is_object() ? value.value("value", json()) : value;
    lib_singular::log_event(name, data);
}

}  // namespace

void lib_singular::init() {
    const auto& [key, secret] = std::tie(tavrin_settings.singular_api_key, tavrin_settings.singular_secret);
    // Leaving here also skips the listeners and the first-start mark, so first_open is still
    // reported on a later start that has plug-in and keys.
    if (!tracker() || key.empty() || secret.empty()) return utils::print_debug("LIB_SINGULAR", "plugin not ready");
    tracker()->call("init", {{"api_key", key}, {"api_secret", secret}, {"logging", tavrin_settings.debug}, {"limit_data_sharing", "true"}});
    for (const char* shown : {"interstitial_event", "video_event"}) engine::events::listen(owner(), shown, on_ad);
    engine::events::listen(owner(), "analytics_event", on_analytics);
    remember_first_open();
}

bool lib_singular::log_event(const std::string& name, const json& data) {
    if (!tracker() || name.empty()) return false;
    json event = {{"name", name}};
    // The plug-in gets the data as JSON text inside a string, and no data field at all when it is
    // null. The true below means handed over, not delivered.
    if (!data.is_null()) event["data"] = data.dump();
    tracker()->call("log_event", event);
    return true;
}

bool lib_singular::log_impression(const std::string& provider, const json& data) {
    if (provider != "ironsource" || !data.is_object() || !tracker() || !tracker()->has("log_impression_ironsource")) return false;
    tracker()->call("log_impression_ironsource", data);
    return true;
}
