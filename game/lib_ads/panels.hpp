// A small window of ads that stands beside the game. One is loaded ahead, but none appears before somebody asks for it.
#pragma once

#include "game/lib_ads/served_ads.hpp"

class panels final : public served_ads {
public:
    explicit panels(lib_ads_v2& ads) : served_ads(ads, "panel", "panel_event") {}

    bool disabled_on_next_show = false;                // a full-screen ad has just taken its turn
    void show_panel();
    void hide_panel();                                 // until it is shown again

private:
    void show();
    void rest() override {}                            // until the next `show_panel`
    void on_answer(bool success) override { success ? show() : preload(); }
    void on_event(const std::string& action, const engine::event& event) override;
    bool keep_hidden_ = true;
};
