// A price with its coin on a painted button. Popups sell with it; minigames hang it on locked things as a price tag and
// give it a touch handler of their own.
#pragma once

#include "game/display/game_object.hpp"

class buy_button : public game_object {
public:
    explicit buy_button(int price, float scale = 1);
    const int price;
    const char* kind() const override { return "buy_button"; }
};

namespace lib_popups {
buy_button& new_buy_button(engine::group& in, int price, float scale = 1);
}
