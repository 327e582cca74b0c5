// Caring for a plant or an animal pays, but not again at once.
#pragma once

#include "engine/clock.hpp"
#include "game/frame/economy.hpp"

class care_reward {
public:
    void pay() {
        constexpr double pause = 15000;        // ms
        const double now = engine::clock::game_ms();
        if (now - last_ <= pause) return;
        last_ = now;
        economy::earn(0.01);
    }

private:
    double last_ = 0;
};
