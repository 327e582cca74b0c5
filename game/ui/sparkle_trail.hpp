// Sparkles that ride on the edge of something while it fills.
#pragma once

#include "game/display/game_object.hpp"

struct sparkle_trail_params {
    std::string name;                      // of what fills; two of one name can't sparkle at once
    engine::point from, to;
    double time = 1500;                    // ms
    float rate = 30, radius = 10, rotation = 0;
};

class sparkle_trail : public game_object {
public:
    explicit sparkle_trail(const sparkle_trail_params& params);
    const char* kind() const override { return "sparkle_trail"; }
};
