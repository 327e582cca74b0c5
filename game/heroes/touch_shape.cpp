#include "game/heroes/touch_shape.hpp"

using engine::point;

engine::box touch_shape::bounds() const {
    engine::box around = engine::nowhere;
    for (point corner : outline_()) around.include(corner);
    return around.x_min > around.x_max ? engine::box{} : around;
}

// A ray to the right crosses the outline an odd number of times.
bool touch_shape::holds(const std::vector<point>& corners, point own) {
    bool inside = false;
    for (std::size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
        const point a = corners[i], b = corners[j];
        if ((a.y > own.y) != (b.y > own.y) && own.x < (b.x - a.x) * (own.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
    }
    return inside;
}
