// A medal with the score of a game on the plate beside it.
#pragma once

#include "game/display/game_object.hpp"

class score_medal : public game_object {
public:
    explicit score_medal(int score);
    const char* kind() const override { return "score_medal"; }
};
