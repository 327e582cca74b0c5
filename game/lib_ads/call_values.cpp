/*
 * Finds the value behind a name for a call to a plug-in. call_value tries a quoted literal, then
 * the computed table, then the ids of the ad unit and last the configured values. Some computed
 * entries call call_value again for other names, so an entry must never lead back to its own name.
 * Null travels through all of this as the sign that there is no value.
 */
#include "game/lib_ads/call_values.hpp"

#include <cmath>

#include "engine/files.hpp"
#include "engine/stage.hpp"
#include "game/frame/services/consent.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/lib_ads/lib_ads_utils.hpp"

using engine::json;

namespace {

// What the build sets comes before what is usual.
json configured(const std::string& name) {
    // The settings are written out as json so that a field can be found by its name. Only null
    // counts as not set: a false or 0 in the build still wins over the data file.
    const json set = record::write(tavrin_settings).value(name, json());
    return set.is_null() ? engine::files::data("data/ads/networks.json").at("values").value(name, json()) : set;
}

// Null instead of false, so that the call is left out rather than made with false.
json only_if(bool flag) { return flag ? json(true) : json(); }
float screen_width() { return engine::screen::visible_area().width(); }

// A banner of the calculated size fills the screen's width, whatever its ad unit says.
json banner_side(const char* name, const ad_hook& hook, float calculated) {
    // With "CALCULATED" on a screen 480 wide, the sides are 480 and 50. With another size they
    // come from the ad unit, else from the configured values, and may be null.
    return call_value("banner_size", hook) == "CALCULATED" ? json(calculated) : call_value(name, hook);
}

// Of the whole build or of the moment; what isn't here stands in the ad unit or among the configured values.
const std::map<std::string, json (*)(const ad_hook&)>& computed() {
    static const auto& build = tavrin_settings;
    // The table is built once, but its functions run at each request, so that consent or the safe
    // area are read as they are at that moment. They capture nothing, as plain function pointers
    // require.
    static const std::map<std::string, json (*)(const ad_hook&)> all = {
        {"debug", [](const ad_hook&) -> json { return build.debug; }},
        {"ads_test_mode", [](const ad_hook&) -> json { return build.ads_test_mode; }},
        {"ads_test_mode_but_itunes", [](const ad_hook&) -> json {
            // Null on this platform, whatever the test mode is, while elsewhere a false is handed
            // on as false.
            return build.targetPlatform == "itunes" ? json() : json(build.ads_test_mode);
        }},
        {"test_devices", [](const ad_hook&) { return lib_ads_utils::get_test_devices(build.targetPlatform); }},
        {"admob_mediation", [](const ad_hook&) -> json {
            return build.admob_mediation && build.targetPlatform == "play";
        }},
        {"child_directed", [](const ad_hook&) -> json { return build.child_directed; }},
        {"dff", [](const ad_hook&) -> json { return build.dff; }},
        {"orientation", [](const ad_hook&) -> json { return build.orientation; }},
        {"parental_gate", [](const ad_hook&) { return only_if(build.parental_gate); }},
        {"gdpr_consent", [](const ad_hook&) -> json { return lib_ads_utils::gdpr_consent; }},
        {"gdpr_request", [](const ad_hook&) -> json { return lib_ads_utils::gdpr_request; }},
        {"gdpr_number", [](const ad_hook&) -> json { return lib_ads_utils::gdpr_request ? 1 : 0; }},
        {"cmp_consent", [](const ad_hook&) -> json { return services::lib_cmp.is_consent_accepted(); }},
        {"cmp_request", [](const ad_hook&) -> json { return services::lib_cmp.is_subject_to_gdpr(); }},
        {"auto_banner_sticker", [](const ad_hook&) -> json { return configured("banner_sticker") != 0; }},
        {"banner_width_or_screen", [](const ad_hook& hook) {
            // Only the ad unit's own width or the screen's counts here; neither "banner_size" nor
            // a configured width is looked at.
            return hook.ids.value("banner_width", json(screen_width()));
        }},
        {"calculated_width", [](const ad_hook& hook) { return banner_side("banner_width", hook, screen_width()); }},
        {"calculated_height", [](const ad_hook& hook) { return banner_side("banner_height", hook, 50); }},
        {"top_inset", [](const ad_hook&) -> json {
            // From points to whole pixels, rounded up: 44.5 points at 1.5 pixels each make 66.75,
            // which becomes 67.
            const float pixels = engine::screen::safe_area().top * engine::screen::pixels_per_point();
            return build.targetPlatform == "itunes" ? 0 : std::ceil(pixels);
        }},
        {"position", [](const ad_hook& hook) -> json { return {{"yAlign", call_value("yAlign", hook)}}; }},
        {"appodeal_options", [](const ad_hook& hook) {
            const json key = call_value("pid", hook);
            // Without a key the whole record is null, so that no options go out that lack it.
            return key.is_null() ? key : json{{"appKey", key}, {"testMode", build.ads_test_mode}, {"autoCacheAds", true},
                                              {"supportedAdTypes", hook.ids.value("kinds", json())}};
        }},
        {"bridge_mode", [](const ad_hook&) -> json { return build.ads_test_mode ? "test" : "production"; }},
        {"bridge_audience", [](const ad_hook&) -> json { return build.child_directed ? "child_directed" : ""; }},
        {"bridge_banner_audience", [](const ad_hook&) -> json {
            // Differs from "bridge_audience", which gives an empty text when the game isn't
            // directed at children.
            return build.child_directed ? "child_directed" : "no";
        }},
        {"bridge_dff", [](const ad_hook&) -> json { return build.dff ? "dff" : ""; }},
        {"banners_enabled", [](const ad_hook&) -> json { return !build.banners_disabled; }},
        {"ironsource_mediation", [](const ad_hook&) -> json { return build.ironsource_mediation; }},
        {"ironsource_demandOnly", [](const ad_hook&) -> json {
            // Mediation rules this out, whatever is configured. The configured value has to be a
            // true boolean; a 1 or a text doesn't count.
            return !build.ironsource_mediation && configured("ironsource_demandOnly") == true;
        }},
        {"ironsource_banners", [](const ad_hook&) -> json { return build.ironsource_mediation && !build.banners_disabled; }},
        {"ironsource_suite", [](const ad_hook&) -> json {
            return build.debug && configured("ironsource_test_suite") == true;
        }},
        {"ironsource_tested", [](const ad_hook&) -> json { return build.debug && build.ironsource_mediation; }},
        {"ironsource_impressions", [](const ad_hook&) {
            // One receiver is enough. These are the same two settings that on_impression checks
            // before it passes anything on.
            return only_if(build.ironsource_impressions_log_singular || build.ironsource_impressions_log_firebase);
        }},
    };
    return all;
}

}  // namespace

// An empty hook will do for names that don't depend on an ad unit, as when banners asks for
// "banner_border".
json call_value(const std::string& name, const ad_hook& hook) {
    // A leading quote marks a literal: 'abc gives abc. Only that first character is dropped, so a
    // closing quote would stay in the value.
    if (name.starts_with('\'')) return name.substr(1);
    // Computed names come first, so an ad unit can't replace one of them with an id of the same
    // name.
    if (const auto found = computed().find(name); found != computed().end()) return found->second(hook);
    // The configured value counts only where the ad unit lacks the name altogether.
    const json value = hook.ids.value(name, configured(name));
    return value == json("") ? json() : value;       // an empty id is none
}
