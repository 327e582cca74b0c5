// The player's coins in the corner of the screen, for popups on screens without a heads-up display.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"

class coin_plate : public game_object {
public:
    coin_plate();
    const char* kind() const override { return "coin_plate"; }

private:
    void show(int coins);
    engine::text* number_;
};
