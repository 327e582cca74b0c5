// An ad network behind its plug-in. All of them are this one class: "data/ads/networks.json" says how each is spoken to.
// In some stores the maker's bridge stands for the plug-in. Without either, as on every desktop, it serves nothing, and
// others are asked.
#pragma once

#include "engine/timers.hpp"
#include "game/frame/bridge_function.hpp"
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
    void on_system_event(const std::string& type) override;
    engine::json run(const engine::json& step, const ad_hook& hook, plugins::listener told) override;

private:
    plugins::plugin* plugin() const;
    void say(const std::string& message) const;  // to the log, as a network of its own
    bool is_asked(const std::string& kind, const char* step) const;  // whether the network is ever asked that
    // Null: the call wasn't made. What comes of it later is a report, unless somebody else listens.
    engine::json call(const ad_hook& hook, const char* step, plugins::listener told = {});
    engine::json call(const engine::json& function, const engine::json& arguments, const ad_hook& hook,
                      plugins::listener told = {});
    void call_all(const char* step, const ad_hook& hook);         // "init"
    void ask(const ad_hook& hook, std::function<void(bool is_ready)> then);  // where the answer takes its time
    void on_adsRequest(const engine::json& report);
    void answer(const std::string& kind, bool success, const engine::json& info = {});
    void answer_in_time(const ad_hook& hook);
    ad_hook with_test_id(const ad_hook& hook);

    std::string provider_;
    std::unique_ptr<bridge_function> bridge_;
    engine::json network_;               // its entry in the table, completed by what all share
    bool initialized_ = false, rewarded_video_preloaded_ = false;
    std::map<std::string, engine::timer> waits_;   // by kind: for an answer
    std::map<std::string, std::size_t> test_ids_;  // by kind: how many were used
};
