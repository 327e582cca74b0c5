/*
 * Passes on what ironSource reports about each ad shown. load registers on_impression, which
 * decodes the report and hands it to Singular, to the analytics or to both, as the settings say.
 */
#include "game/lib_ads/ironsource_impressions.hpp"

#include "game/frame/services/analytics.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"

using engine::json;

namespace {

void log_to_analytics(const json& impression) {
    const auto typed = [](const json& value, const char* kind) { return json{{"value", value}, {"kind", kind}}; };
    // A field that the report lacks is still sent, with null as its value.
    const auto field = [&](const char* name) { return impression.value(name, json()); };
    utils::logEvent("ad_impression", {{"ad_platform", typed("ironSource", "string")},
                                      {"ad_source", typed(field("adNetwork"), "string")},
                                      {"ad_format", typed(field("adUnit"), "string")},
                                      {"ad_unit_name", typed(field("instanceName"), "string")},
                                      {"currency", typed("USD", "string")},
                                      {"value", typed(field("revenue"), "double")}});
}

void on_impression(const engine::event& event) {
    const json data = event.fields.value("impressionData", json());
    // The report has to be a text that holds a json object; a missing, unreadable or different one
    // ends as null or another type and is dropped below.
    const json impression = data.is_string() ? utils::decode(data.get<std::string>()).value_or(json()) : json();
    if (!impression.is_object()) return;
    if (tavrin_settings.ironsource_impressions_log_singular && tavrin_settings.singular_enabled)
        services::lib_singular.log_impression("ironsource", impression);
    if (tavrin_settings.ironsource_impressions_log_firebase) log_to_analytics(impression);
}

}  // namespace

void ironsource_impressions::load() {
    // Static, so that the listener's owner outlives this call.
    static engine::mortal module;
    engine::events::listen(module, "IronsourceImpressionEvent", on_impression);
}
