// The developers' buttons for every step of the mediator, at the left edge of the screen.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"

class lib_ads_v2;

class ads_test_panel final : public game_object {
public:
    explicit ads_test_panel(lib_ads_v2& ads);
    const char* kind() const override { return "ads_test_panel"; }

private:
    engine::text& add_button(const std::string& label, std::function<void()> action);
    void add_video_buttons(lib_ads_v2& ads);
    int count_ = 0;
};
