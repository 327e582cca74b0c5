// What hangs on something locked: a button that promises a video, or the price in coins, as the player's settings have
// it. Its owner gives it a touch handler.
#pragma once

#include "game/display/game_object.hpp"

class price_tag : public game_object {
public:
    explicit price_tag(int price);
    const char* kind() const override { return "price_tag"; }

private:
    void show_price();
};
