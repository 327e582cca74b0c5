// What a small game has earned is paid by the thing that stands for it, once, when the player comes back from it.
#pragma once

#include <string_view>

#include "engine/scenes.hpp"
#include "game/frame/economy.hpp"

inline void pay_game_reward(std::string_view variable) {
    const engine::json fraction = engine::scenes::variable(variable);
    if (!fraction.is_number()) return;
    economy::earn(fraction, true);
    engine::scenes::set_variable(variable, false);
}
