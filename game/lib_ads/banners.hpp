// The strip with an ad at the edge of the screen. Its networks load it and show it by themselves.
#pragma once

#include "engine/display/picture.hpp"
#include "game/lib_ads/served_ads.hpp"

class banners final : public served_ads {
public:
    explicit banners(lib_ads_v2& ads);

    bool banner_border_enabled;                        // they lie on a wide strip of the game's own
    void hide(bool destroy = false) override;
    void keep_hidden(bool hidden);                     // for as long as something else stands there
    bool is_kept_hidden() const { return keep_hidden_; }
    void show_next() { served_ads::preload(); }        // of the next network

private:
    void preload() override;
    void on_answer(bool success) override;
    void on_event(const std::string& action, const engine::event& event) override;
    void show_banner_border();
    engine::ref<engine::image> border_;
    bool first_open_checked_ = false, keep_hidden_ = false;
};
