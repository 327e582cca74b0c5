// Black over everything while a full-screen ad opens, where the screen's safe area leaves edges that it wouldn't cover. It
// goes with the ad, by itself after two seconds, or by a touch.
#pragma once

#include "game/display/game_object.hpp"

class ad_loading_screen final : public game_object {
public:
    static void show();                      // where this screen needs it

    ad_loading_screen();
    const char* kind() const override { return "ad_loading_screen"; }
};
