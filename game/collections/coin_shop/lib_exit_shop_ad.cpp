/*
 * Decides, on each call of show_exit_shop_ad(), whether an ad is shown and of which kind. The call
 * passes its gates in order: ads switched on, some turns configured, the first-open delay, the gap
 * since the last ad, the hourly cap. Then show_next() takes a turn from the shared rotation, and
 * an ad that was shown is added to the stored views, which the hourly cap reads on a later call.
 * load() resets the rotation and hands the entry function to lib_ads.
 */
#include "game/collections/coin_shop/lib_exit_shop_ad.hpp"

#include <string>
#include <vector>

#include "engine/clock.hpp"
#include "game/frame/services/crosspromo.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/numbers.hpp"
#include "game/frame/waits.hpp"

namespace lib_exit_shop_ad {
namespace {

using engine::json;
constexpr auto views_key = "exit_shop_views";

// The turns that are left, and the games that weren't shown since all of them were. Each launch begins anew.
struct {
    double int_cnt = 0, cpr_cnt = 0;
    std::vector<std::string> crosspromo_skus;
} rotation;

std::int64_t now() { return engine::clock::calendar(); }

template <class... Values>
void say(const Values&... values) {
    utils::print_debug("LIB_EXIT_SHOP_AD", values...);
}
template <class... Values>
void tell(const Values&... values) {
    say("DEBUG: (show_exit_shop_ad)", values...);
}

bool is_old_enough() {
    auto& checked = services::lib_ads.first_open_checked_interstitial;
    // The flag is kept in lib_ads, and the reference writes to it there, so the delay isn't
    // computed again while the flag stands.
    if (checked) return true;
    const auto elapsed = now() - session.first_run.value_or(0);
    const double delay = tavrin_settings.fo_delay_interstitial.value_or(0);
    checked = waits::have_passed(delay, session.first_run.value_or(0));
    if (!checked) tell("denied before interstitial first open delay:", elapsed, "/", delay);
    return checked;
}

bool is_long_since_last_ad() {
    const auto gap = now() - services::lib_ads.global_last_ad_shown;
    double delay = tavrin_settings.exit_shop_show_delay.value_or(0);
    // A missing delay and a configured 0 are treated alike: both fall back to the general gap
    // between ads.
    if (delay == 0) delay = services::lib_ads.get_min_time_between_ads();
    const bool passed = waits::have_passed(delay, services::lib_ads.global_last_ad_shown);
    tell(passed ? "time since last ad shown:" : "denied before last shown delay:", gap, "/", delay);
    return passed;
}

double time_of(const json& view) {
    // An entry without a readable timestamp counts as time 0 instead of failing.
    return view.is_object() ? utils::as_number(view.value("timestamp", json())).value_or(0) : 0;
}

json views() {
    json stored = services::lib_ads.get_data(views_key);
    return stored.is_array() ? stored : json::array();
}

bool is_below_hourly_cap() {
    const double max = tavrin_settings.exit_shop_max_per_hour.value_or(99);
    const json all = views();
    json latest = json::array();
    for (const json& view : all)
        if (!waits::have_passed(3601, time_of(view))) latest.push_back(view);
    // Old views are dropped from storage here, which keeps the list short; it is written only if
    // something was dropped.
    if (latest.size() != all.size()) services::lib_ads.set_data(views_key, latest);
    tell("exit_shop views last hour:", latest.size(), "/", max);
    // The ad about to be shown is not in the list yet, hence the strict comparison: with a maximum
    // of 3, two views let a third through and three deny the next.
    const bool below = double(latest.size()) < max;
    if (!below) tell("denied due to max views per hour reached:", latest.size());
    return below;
}

// Each game comes once, in any order, before one comes again. Empty: there is none to choose from.
std::string next_game() {
    auto& bag = rotation.crosspromo_skus;
    if (bag.empty())
        for (const json& game : services::lib_crosspromo_icon.get_games_data().value("assets_data", json::array()))
            bag.push_back(game.at("app_sku"));
    if (bag.empty()) return {};
    const auto drawn = bag.begin() + engine::random_int(0, int(bag.size()) - 1);
    // Copied before the erase, which makes the iterator invalid.
    const std::string sku = *drawn;
    bag.erase(drawn);
    return sku;
}

bool show_crosspromo() {
    const auto& games = services::lib_crosspromo_icon;
    if (!games.initialized()) games.init();
    if (!games.all_data_ready()) return say("ERROR: crosspromo not ready"), false;
    games.new_crosspromo(next_game());
    return true;
}

// What was shown; empty: nothing. A turn is used up all the same.
std::string show_next(double interstitials, double crosspromos) {
    auto& [int_cnt, cpr_cnt, skus] = rotation;
    // A new round begins only when both counts are used up, and crosspromos go first: with 2
    // interstitials and 1 crosspromo the order is crosspromo, interstitial, interstitial, then the
    // round starts over. The caller has made sure that the sum is above zero.
    if (int_cnt <= 0 && cpr_cnt <= 0) int_cnt = interstitials, cpr_cnt = crosspromos;
    if (cpr_cnt > 0) {
        tell("show crosspromo:", cpr_cnt--, "/", crosspromos);
        return show_crosspromo() ? "crosspromo" : "";
    }
    tell("show interstitial:", int_cnt--, "/", interstitials);
    services::lib_ads.show_interstitial("exit_shop", true);
    return "interstitial";
}

}  // namespace

void show_exit_shop_ad() {
    if (!tavrin_settings.showAds) return tell("ads disabled");
    const double interstitials = tavrin_settings.exit_shop_interstitial_cnt.value_or(0);
    const double crosspromos = tavrin_settings.exit_shop_crosspromo_cnt.value_or(0);
    if (interstitials + crosspromos <= 0) return tell("nothing to show");
    if (!is_old_enough() || !is_long_since_last_ad() || !is_below_hourly_cap()) return tell("nothing set to be shown");

    const std::string shown = show_next(interstitials, crosspromos);
    // A crosspromo that wasn't ready ends here, so it neither restarts the gap between ads nor
    // counts towards the hour.
    if (shown.empty()) return;
    services::lib_ads.global_last_ad_shown = now();
    json all = views();
    all.push_back({{"timestamp", now()}, {"kind", shown}});
    services::lib_ads.set_data(views_key, all);
}

void load() {
    rotation = {};
    if (!services::lib_ads.load.present()) return say("ERROR: missing lib_ads_library");
    services::lib_ads.show_exit_shop_ad = show_exit_shop_ad;
    say("INFO: exit_shop_ad functions loaded");
}

}  // namespace lib_exit_shop_ad
