// One ad network, as the mediator sees it. It answers by global events {provider, action, success}:
//   "interstitial_event"  "preload" · "displayed" · "closed"              also for videos that can be skipped
//   "video_event"         "preload" · "displayed" · "playback_ended" · "closed"
//   "banner_event"        "show"
//   "panel_event"         "preload"
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/frame/hook.hpp"
#include "game/lib_ads/ad_hook.hpp"

class ads_provider : public engine::mortal {
public:
    virtual void init(const std::vector<ad_hook>& hooks) = 0;  // all that name it; only the first call counts
    virtual bool serves(const std::string& kind) const = 0;
    virtual void load(const ad_hook& hook) = 0;                // may answer at once
    virtual void show(const ad_hook& hook) = 0;
    virtual bool is_ready(const ad_hook& hook) = 0;            // of rewarded videos
    virtual void hide(const ad_hook& hook, bool destroy) = 0;  // a banner or panel
    virtual void on_system_event(const std::string&) {}        // "applicationSuspend" …

    // One function of its plug-in, with the values of an ad unit: ["set_test_mode", "always"]. Null: there is none.
    // What it reports later goes to the last argument, or is taken as usual.
    virtual engine::json run(const engine::json&, const ad_hook&, std::function<void(const engine::json&)>) { return nullptr; }
};

// Networks of later folders; without them there are none of these.
inline hook<std::unique_ptr<ads_provider>()> new_house_network;
inline hook<std::unique_ptr<ads_provider>(const std::string& provider)> new_simulated_network;  // of debug builds
