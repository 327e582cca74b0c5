// What moves along a row of the field, drawn round its origin as it moves to the left.
#pragma once

#include "game/display/game_object.hpp"

namespace crossy {

class obstacle : public game_object {
public:
    float half_width = 0;                    // with its wake
    const char* kind() const override { return "obstacle"; }
};

}  // namespace crossy
