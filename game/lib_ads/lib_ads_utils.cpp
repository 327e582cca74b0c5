#include "game/lib_ads/lib_ads_utils.hpp"

#include <algorithm>

#include "game/frame/utils.hpp"
#include "game/lib_ads/waterfall.hpp"

void lib_ads_utils::log(const std::string& provider, const std::string& action) {
    constexpr std::string_view told[] = {"interstitial_displayed", "interstitial_clicked", "rewarded_finished",
                                         "rewarded_displayed", "rewarded_clicked"};
    utils::print_debug("LIB_ADS_UTILS", provider, action);
    if (std::ranges::count(told, action) == 0) return;
    const std::string network = "ads_" + provider;
    utils::logEvent(action, {{"network", network}});
    if (const auto end = action.find("_displayed"); end != action.npos && provider != waterfall::house)
        utils::logEvent("ad_displayed", {{"network", network}, {"ad_type", action.substr(0, end)}});
}
