// Whether a finger pulls something up, out of its row, or pushes the row along.
#pragma once

#include <cmath>

#include "engine/touch.hpp"

namespace fruits {

inline bool is_pulled_up(const engine::touch_event& e, float points) {
    constexpr float flat = 0.364f;           // 20 degrees
    const float up = e.y_start - e.y;
    return up > points && up > flat * std::abs(e.x - e.x_start);
}

}  // namespace fruits
