// The last screen of a game: it grows dark, the hero celebrates, and once the game is `over` a tap leads out.
#pragma once

#include "game/minigames/common/winner.hpp"

class winning_screen : public game_object {
public:
    explicit winning_screen(std::function<void()> leave, double delay = 0);  // ms until it grows dark

    bool over = false;
    winner& hero() const { return *item<winner>("character"); }
    const char* kind() const override { return "winning_screen"; }
};
