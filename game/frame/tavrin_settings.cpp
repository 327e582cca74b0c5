/*
 * Builds the settings of a run in layers, where the later one wins: the defaults, the row for all
 * stores, the store's own row, the edition, and the debug option. Overrides given by hand are
 * applied both before and after the derived values are worked out. All this happens on a local
 * copy that replaces the global settings at the very end, so a refused store or value leaves those
 * untouched.
 */
#include "game/frame/tavrin_settings.hpp"

#include <stdexcept>

#include "engine/device.hpp"
#include "engine/files.hpp"
#include "engine/stage.hpp"

namespace {

using engine::json;

[[noreturn]] void refuse(build_settings& settings, const std::string& name, const std::string& value) {
    throw std::invalid_argument(record::has_field(settings, name) ? "the setting " + name + " can't be " + value
                                                                  : "no such setting: " + name);
}

// A value is written as in the data file; a text may stand without its quotes. Of a table only the named entries change.
void apply(const std::map<std::string, std::string>& overrides, build_settings& settings) {
    for (const auto& [name, text] : overrides) {
        // Parsing doesn't throw but marks bad text as discarded. So 3 arrives as a number, while
        // landscape without quotes is discarded and taken as plain text below; a text setting
        // given as 123 also ends up there.
        json value = json::parse(text, nullptr, false);
        // Merging needs a table on both sides: {"update1": true} for item_packs leaves "christmas"
        // as it was.
        if (json table = record::write(settings).value(name, json()); table.is_object() && value.is_object()) {
            table.update(value);
            value = std::move(table);
        }
        const bool taken = !value.is_discarded() && record::take(settings, {{name, value}}).empty();
        if (!taken && !record::take(settings, {{name, text}}).empty()) refuse(settings, name, text);
    }
}

// What follows from the store, the device and the debug switch.
void derive(build_settings& s) {
    s.print_debug = s.qd_debug = s.debug;
    s.force_simulated_ads = s.debug && engine::device::simulator() && s.showAds;
    s.ads_free = !s.showAds;
    const std::string& store = s.targetPlatform;
    if (store == "play" || store == "amazon" || store == "huawei") s.force_show_rewarded = !s.rewarded_videos_disabled;
    // This needs the line above: without ads the provider is kept only where rewarded videos are
    // still forced.
    if (s.ads_free && !s.force_show_rewarded) s.ads_provider_mode.clear();

    const auto inset = engine::screen::safe_area();
    s.show_ad_loading_screen = inset.left > 0 || inset.right > 0;

    if (store == "itunes") {
        s.kardonEnterprise = !engine::device::simulator();
        if (s.debug) s.push_notifications_delay = 60;
        // The last notification is dropped on this store; pop_back on an empty vector would be
        // undefined.
        if (!s.notifications.empty()) s.notifications.pop_back();
    }
    if (store == "play")
        s.ironsource_adquality = s.ironsource_impressions_log_singular = s.ironsource_impressions_log_firebase =
            s.ironsource_mediation;
    if (store == "amazon") s.lib_ads_wait_consent = s.show_cmp;
    if (store == "huawei") s.huawei_ads_test_ids = s.debug;
}

}  // namespace

void load_settings(const settings_options& options) {
    const auto& data = engine::files::data("data/settings.json");
    const auto set = options.set.find("targetPlatform");
    // A platform among the overrides beats the store option; with neither, the edition for a
    // computer names the store.
    const std::string& named = set == options.set.end() ? options.store : set->second;
    const json edition = named.empty() ? data.value("computer", json::object()) : json{{"targetPlatform", named}};
    const std::string store = edition.value("targetPlatform", "");
    // "all" and "computer" are rows of the same file but no stores, so they are refused like
    // unknown names.
    if (!data.contains(store) || store == "all" || store == "computer")
        throw std::invalid_argument((named.empty() ? "data/settings.json: computer: " : "") + ("no such store: " + store));

    build_settings settings;
    for (const json& row : {data.value("all", json::object()), data.at(store), edition}) record::read(settings, row);
    settings.debug = options.debug;

    // Derived values have to see the overrides: debug=true also turns on print_debug. Without the
    // second pass, print_debug=false given beside it would be lost again.
    apply(options.set, settings);
    derive(settings);
    apply(options.set, settings);  // what was set by hand wins over what follows from other settings
    tavrin_settings = std::move(settings);
}
