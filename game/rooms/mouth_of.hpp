// Where a hero or a mini has its mouth, also while it moves: food, drinks and what they come in are put there, and go with
// it. They keep their own size.
#pragma once

#include <cmath>

#include "game/display/game_object.hpp"

inline engine::group& mouth_of(const game_object& eater) {
    engine::group& mouth = *eater.layer("mouth");
    mouth.set_scale(1 / std::abs(eater.y_scale));
    return mouth;
}
