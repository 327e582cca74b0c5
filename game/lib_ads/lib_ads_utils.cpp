/*
 * Passes ad reports on to the log and the analytics, and answers two look-ups about stores, one
 * from a data file and one from a fixed list of networks.
 */
#include "game/lib_ads/lib_ads_utils.hpp"

#include <algorithm>

#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/lib_ads/waterfall.hpp"

// The five actions in the list go on to the analytics; others, such as "banner_displayed", end at
// the debug print. "rewarded_displayed" from "admob" becomes two events: one under its own name
// with network "ads_admob", and "ad_displayed" with ad_type "rewarded", the text before
// "_displayed". The house's own ads get the first but not the second.
void lib_ads_utils::log(const std::string& provider, const std::string& action) {
    constexpr std::string_view told[] = {"interstitial_displayed", "interstitial_clicked", "rewarded_finished",
                                         "rewarded_displayed", "rewarded_clicked"};
    if (tavrin_settings.lib_ads_logging_disabled) return;
    utils::print_debug("LIB_ADS_UTILS", provider, action);
    if (std::ranges::count(told, action) == 0) return;
    const std::string network = "ads_" + provider;
    utils::logEvent(action, {{"network", network}});
    if (const auto end = action.find("_displayed"); end != action.npos && provider != waterfall::house)
        utils::logEvent("ad_displayed", {{"network", network}, {"ad_type", action.substr(0, end)}});
}

engine::json lib_ads_utils::get_test_devices(const std::string& store) {
    // Amazon and Huawei devices have no list of their own here: they take the ids kept under
    // "play".
    const bool is_android = store == "amazon" || store == "huawei";
    const engine::json& devices = engine::files::data("data/ads/networks.json").at("values").at("ads_test_devices");
    return devices.value(is_android ? "play" : store, engine::json());
}

engine::json lib_ads_utils::get_lib_ads_config_json() {
    engine::json networks;
    for (const char* name : {"adcolony", "admob", "applovin", "avocarrot", "chartboost", "fyber", "inmobi", "ironsource",
                             "kidoz", "mobvista", "mytarget", "startapp", "superawesome", "unityads", "vungle", "smaato",
                             "onemobile"})
        networks[name] = true;
    engine::json stores = {{"play", networks}, {"amazon", networks}};
    utils::print_debug("LIB_ADS_UTILS", stores.dump());
    return stores;
}
