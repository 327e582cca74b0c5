// The strip with an ad at the edge of the screen. Its networks load it and show it by themselves.
#pragma once

#include "game/lib_ads/served_ads.hpp"

class banners final : public served_ads {
public:
    explicit banners(lib_ads_v2& ads) : served_ads(ads, "banner", "banner_event") {}

    void keep_hidden(bool hidden);                     // for as long as something else stands there

private:
    void preload() override;
    void on_event(const std::string& action, const engine::event& event) override;
    bool first_open_checked_ = false, keep_hidden_ = false;
};
