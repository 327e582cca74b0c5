// What is off screen is still heard, less the farther away it is.
#pragma once

#include <algorithm>

#include "engine/stage.hpp"

// 1 while any of it is in view, 0 from so many points beyond the edge on. `drawn` is in content coordinates.
inline float loudness(const engine::box& drawn, float silent_at) {
    const engine::box screen = engine::screen::play_area();
    const float off = std::max({screen.x_min - drawn.x_max, drawn.x_min - screen.x_max, 0.0f});
    return std::clamp(1 - off / silent_at, 0.0f, 1.0f);
}
