// The developers' buttons for every step of the mediator.
#pragma once

#include "game/ui/test_panel.hpp"

class lib_ads_v2;

class ads_test_panel final : public test_panel {
public:
    explicit ads_test_panel(lib_ads_v2& ads);
    const char* kind() const override { return "ads_test_panel"; }

private:
    void add_video_buttons(lib_ads_v2& ads);
};
