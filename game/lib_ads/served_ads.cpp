/*
 * Runs the loop shared by all kinds of ads: a timer leads to a preload, the waterfall names a
 * hook, its network is asked to load, and the answer event goes back to the waterfall and then to
 * the kind itself. One timer and one awaited provider are kept at a time, which is how late or
 * repeated answers are told apart. Nothing is served until the first timer after a start has run
 * out.
 */
#include "game/lib_ads/served_ads.hpp"

#include "engine/clock.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/lib_ads/ads_provider.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

served_ads::served_ads(lib_ads_v2& ads, const char* name, const char* event, waterfall::house_ads rule)
    : ads_(ads), road_map_(rule), name_(name) {
    engine::events::listen(*this, event, [this](const engine::event& e) { on_event(e.fields.value("action", ""), e); });
}

void served_ads::fill(std::vector<ad_hook> hooks) {
    road_map_.fill(std::move(hooks));
    // An answer to a question about the old hooks is thereby ignored.
    listen_to_.clear();
}

bool served_ads::wanted() const { return tavrin_settings.showAds; }
bool served_ads::ad_unit_enabled() const { return wanted() && !road_map_.empty(); }
double served_ads::timing(const char* name) const { return ads_.timing.at(name_).at(name); }
ads_provider* served_ads::network_of(const ad_hook& hook) const { return ads_.network_of(hook); }

// The networks' own starts delay the first question, at a restart once more.
void served_ads::start(double delay_of_networks) {
    auto& after = ads_.timing.at(name_).at("preload_after_time");
    after = after.get<double>() + delay_of_networks;
    can_serve_ = false;
    preload_in(after);
}

void served_ads::stop() {
    preload_timer_.cancel();
    can_serve_ = false;
}

void served_ads::preload_in(double seconds) {
    // A new wait replaces the one before, even if that was shorter, and nothing is left running
    // when this kind is switched off or has no hooks.
    preload_timer_.cancel();
    if (!ad_unit_enabled()) return;
    preload_timer_ = engine::start_timer(*this, seconds * 1000, [this] {
        // Set before the call, since `preload` itself returns while this is false.
        can_serve_ = true;
        preload();
    });
}

bool served_ads::is_asking() const { return preload_timer_.running() || !listen_to_.empty(); }
bool served_ads::can_serve() { return ads_.started() && wanted() && can_serve_; }

void served_ads::preload() {
    if (!can_serve()) return;
    const ad_hook* const hook = road_map_.next({.can_load = [this](const ad_hook& one) { return network_of(one) != nullptr; },
                                                .now = engine::clock::calendar(),
                                                .no_fill_retry_time = ads_.timing.at("no_fill_retry_time")});
    hook ? ask(*hook) : rest();
}

void served_ads::rest() {
    // After a cycle in which somebody reached a cap, the pause is this kind's own; otherwise it is
    // the one common to all kinds.
    if (road_map_.cap_reached()) preload_in(timing("cap_restart_delay"));
    else preload_in(ads_.timing.at("loop_restart_delay"));
}

void served_ads::hide(bool destroy) {
    // The hooks don't tell which of them is on the screen, so every running network is told.
    for (const ad_hook& hook : road_map_.hooks())
        if (auto* const network = network_of(hook)) network->hide(hook, destroy);
}

void served_ads::ask(const ad_hook& hook) {
    utils::print_debug("LIB_ADS_V2", name_, "asks", hook.provider);
    // Set before the load: an answer given from within it would otherwise be dropped.
    listen_to_ = hook.provider;
    network_of(hook)->load(ad_hook(hook));  // a copy: the answer may come at once, and lead on to the next
}

const ad_hook* served_ads::loaded() const {
    const ad_hook* const hook = road_map_.current();
    // The current hook may still be waiting for its answer, so being current isn't enough.
    return hook && hook->success && network_of(*hook) ? hook : nullptr;
}

void served_ads::answered(const engine::event& event) {
    if (!road_map_.current() || listen_to_.empty() || event.fields.value("provider", "") != listen_to_) return;
    const bool success = event.fields.value("success", false);
    utils::print_debug("LIB_ADS_V2", name_, listen_to_, success ? "has one" : "has none");
    // Cleared before `on_answer`, which may ask the next network and set it anew; clearing it
    // afterwards would lose that network's answer.
    listen_to_.clear();
    preload_timer_.cancel();
    // The waterfall must know the result first, because `on_answer` may look for the loaded hook
    // or for the next one.
    road_map_.answered(success, engine::clock::calendar());
    on_answer(success);
}
