// An ad network behind its plug-in. All of them are this one class: "data/ads/networks.json" says how each is spoken to.
// Without the plug-in, as on every desktop, it serves nothing, and others are asked.
#pragma once

#include "engine/timers.hpp"
#include "game/frame/plugins.hpp"
#include "game/lib_ads/ads_provider.hpp"

class network_adapter final : public ads_provider {
public:
    explicit network_adapter(std::string provider);

    void init(const std::vector<ad_hook>& hooks) override;
    bool serves(const std::string& kind) const override;
    void load(const ad_hook& hook) override;
    void show(const ad_hook& hook) override;
    bool is_ready(const ad_hook& hook) override;
    void hide(const ad_hook& hook, bool destroy) override;

private:
    plugins::plugin* plugin() const;
    bool is_asked(const ad_hook& hook, const char* step) const;   // whether the network is ever asked that
    engine::json call(const ad_hook& hook, const char* step);     // null: it wasn't made
    engine::json call(const engine::json& function, const engine::json& arguments, const ad_hook& hook);
    void on_adsRequest(const engine::json& report);
    void answer(const std::string& kind, bool success);
    void answer_in_time(const ad_hook& hook);
    ad_hook with_test_id(const ad_hook& hook);

    std::string provider_;
    engine::json network_;               // its entry in the table, completed by what all share
    bool initialized_ = false, rewarded_video_preloaded_ = false;
    std::map<std::string, engine::timer> waits_;   // by kind: for an answer
    std::map<std::string, std::size_t> test_ids_;  // by kind: how many were used
};
