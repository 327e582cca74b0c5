/*
 * Turns distances from the screen's edges into a content point, starting at the centre; where
 * opposite edges are both named, right and bottom win.
 */
#include "game/ui/edge_place.hpp"

#include "engine/stage.hpp"
#include "game/frame/utils/helpers.hpp"

engine::point edge_place::point() const {
    const auto screen = engine::screen::play_area();
    const float notch = utils::get_safe_offset();
    auto [x, y] = screen.centre();
    if (left) x = screen.x_min + notch + *left;
    if (right) x = screen.x_max - notch - *right;
    if (top) y = screen.y_min + *top;
    if (bottom) y = screen.y_max - *bottom;
    return {x, y};
}
