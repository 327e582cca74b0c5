/*
 * Drives one network's library directly, with ad units found by kind among the provider's hooks.
 * Loading first hands the units to the library and then asks for one of them. A banner takes
 * longer: the last one is destroyed and a timer loads the next.
 */
#include "game/devtools/tested_network.hpp"

#include <algorithm>

#include "engine/timers.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

using engine::json;

tested_network::tested_network(lib_ads_v2& ads, const std::string& provider)
    : ads_(ads), provider_(provider), lib_(*ads.network_named(provider).lib) {}

// A kind without a unit gets a bare one, with just the provider and the kind.
ad_hook tested_network::unit(const std::string& kind) const {
    const auto& units = ads_.network_named(provider_).hooks;
    const auto found = std::ranges::find(units, kind, &ad_hook::kind);
    return found != units.end() ? *found : ad_hook({{"p", provider_}, {"ty", kind}});
}

void tested_network::start(const json& ids) {
    // A copy, so the added ids don't reach the hooks kept by `ads_`.
    auto units = ads_.network_named(provider_).hooks;
    if (units.empty()) units.push_back(unit("interstitial"));
    for (ad_hook& each : units) each.ids.update(ids);
    lib_.init(units);
}

void tested_network::load(const std::string& kind) {
    if (kind == "banner") return load_banner(json::object());
    start();
    lib_.load(unit(kind));
}

void tested_network::show(const std::string& kind) { lib_.show(unit(kind)); }
bool tested_network::is_ready(const std::string& kind) { return lib_.is_ready(unit(kind)); }

void tested_network::load_banner(const json& size) {
    start();
    hide_banner(true);
    ad_hook sized = unit("banner");
    // Set before `size` is merged, so a "yAlign" given there wins.
    sized.ids["yAlign"] = banner_edge_;
    sized.ids.update(size);
    // The unit is captured by value, as the local one is gone when the timer fires.
    engine::start_timer(*this, 100, [this, sized] { lib_.load(sized); });
}

std::string tested_network::turn_banners() {
    banner_edge_ = banner_edge_ == "top" ? "bottom" : "top";
    return "Banner pos: " + banner_edge_;
}

void tested_network::hide_banner(bool destroy) { lib_.hide(unit("banner"), destroy); }

json tested_network::run(const json& calls, const std::string& kind, const json& ids) {
    const auto log = [provider = provider_](const json& told) { utils::log_line("LIB_ADS", provider + ": " + told.dump()); };
    ad_hook with_ids = unit(kind);
    with_ids.ids.update(ids);
    json answer;
    for (const json& call : calls) {
        const json told = lib_.run(call, with_ids, log);
        log({call.front(), told});
        // A null answer doesn't displace an earlier one; if all are null, so is the result.
        if (!told.is_null()) answer = told;
    }
    return answer;
}
