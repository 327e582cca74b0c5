/*
 * Boxes the outline's points; without points, an empty box replaces the inverted one.
 */
#include "game/heroes/touch_shape.hpp"

using engine::point;

engine::box touch_shape::bounds() const {
    engine::box around = engine::nowhere;
    for (point corner : outline_()) around.include(corner);
    return around.x_min > around.x_max ? engine::box{} : around;
}
