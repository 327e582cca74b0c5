/*
 * Tests points against outlines, and builds, inverts and applies affine transforms.
 */
#include "engine/geometry.hpp"

#include <cmath>
#include <numbers>

namespace engine {

// A ray to the right crosses the outline an odd number of times.
bool holds(std::span<const point> outline, point p) {
    bool inside = false;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const point a = outline[i], b = outline[(i + 1) % outline.size()];
        // Only one end of an edge may lie below the point, so a level edge never reaches the
        // division and a corner shared by two edges isn't counted twice.
        if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (p.y - a.y) / (b.y - a.y) * (b.x - a.x)) inside = !inside;
    }
    return inside;
}

transform transform::inverse() const {
    const float flat = determinant();
    if (flat == 0) return {0, 0, 0, 0, 0, 0};
    return {d / flat,  -b / flat, -c / flat, a / flat, (c * ty - d * tx) / flat, (b * tx - a * ty) / flat};
}

// All four corners are mapped, since after a turn any of them can be the outermost.
box transform::operator()(const box& b) const {
    const point first = (*this)(point{b.x_min, b.y_min});
    box all{first.x, first.y, first.x, first.y};
    all.include((*this)(point{b.x_max, b.y_min}));
    all.include((*this)(point{b.x_min, b.y_max}));
    all.include((*this)(point{b.x_max, b.y_max}));
    return all;
}

transform placed(float x, float y, float rotation, float x_scale, float y_scale) {
    // Without a turn the scales stay exact, free of the rounding of sine and cosine.
    if (rotation == 0) return {x_scale, 0, 0, y_scale, x, y};
    const float angle = rotation * std::numbers::pi_v<float> / 180;
    const float cosine = std::cos(angle), sine = std::sin(angle);
    return {cosine * x_scale, sine * x_scale, -sine * y_scale, cosine * y_scale, x, y};
}

}  // namespace engine
