// A medal with the best score of a small game on its plate.
#pragma once

#include "game/display/game_object.hpp"

class hung_medal : public game_object {
public:
    explicit hung_medal(int score, float scale = 0.4f);

    void drop(double delay);               // ms; a new best falls into its place
    const char* kind() const override { return "hung_medal"; }
};
