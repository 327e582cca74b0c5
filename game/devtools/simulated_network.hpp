// Stands in for every ad network in debug builds on a desktop, so that the mediator's own ads can be seen: a load takes two
// seconds, and of ten interstitials one isn't there.
#pragma once

#include <set>

#include "engine/display/display_object.hpp"
#include "game/lib_ads/ads_provider.hpp"

class simulated_network final : public ads_provider {
public:
    explicit simulated_network(std::string provider) : provider_(std::move(provider)) {}

    void init(const std::vector<ad_hook>&) override {}
    bool serves(const std::string& kind) const override { return kind != "panel"; }
    void load(const ad_hook& hook) override;
    void show(const ad_hook& hook) override;
    bool is_ready(const ad_hook& hook) override { return ready_.contains(hook.kind); }
    void hide(const ad_hook&, bool) override;

private:
    void show_banner();
    void tell(const std::string& kind, const char* action, std::optional<bool> success = {});
    std::string provider_;
    std::set<std::string> ready_;  // kinds of ads
    engine::ref<engine::display_object> banner_;
};
