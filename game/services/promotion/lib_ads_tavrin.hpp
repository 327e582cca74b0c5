// The house's own ad network: full-screen ads for the maker's other games. To the mediator it is a network like any other; it
// tells of each step by the global event "TavrinAdsEvent" {type, provider, status, request_id, info, url, details}.
#pragma once

#include "game/lib_ads/ads_provider.hpp"
#include "game/services/promotion/creative_loader.hpp"

class lib_ads_tavrin final : public ads_provider {
public:
    void init(const std::vector<ad_hook>& hooks) override;
    bool serves(const std::string& kind) const override { return kind == "interstitial"; }
    void load(const ad_hook& hook) override;
    void show(const ad_hook& hook) override;
    bool is_ready(const ad_hook&) override { return interstitial_ && interstitial_->is_ready(); }
    void hide(const ad_hook&, bool) override {}
    engine::json run(const engine::json& function, const ad_hook&, std::function<void(const engine::json&)>) override;

private:
    void check_referrer();
    void on_adsRequest(const engine::event& event);

    bool initialized_ = false;
    std::unique_ptr<creative_loader> interstitial_;   // of the first hook that is loaded
};
