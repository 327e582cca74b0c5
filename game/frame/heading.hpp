// Ways between places: how far, and where to. Headings are in degrees: 0 points up the screen, 90 right.
#pragma once

#include <cmath>
#include <numbers>

#include "engine/geometry.hpp"

inline float distance(engine::point from, engine::point to) { return std::hypot(to.x - from.x, to.y - from.y); }

inline engine::point heading(float degrees) {
    const float turn = degrees * std::numbers::pi_v<float> / 180;
    return {std::sin(turn), -std::cos(turn)};
}

inline float heading_of(engine::point way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> + 90; }
