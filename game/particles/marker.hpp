// The arrow that shows to those who place emitters and fields where one stands and which way it sends particles.
// It points up, the heading of what isn't turned.
#pragma once

#include "engine/display/shapes.hpp"

inline engine::shape& add_arrow(engine::group& to, engine::colour in) {
    auto& arrow = to.add<engine::polyline>(std::vector<engine::point>{{-8, 0}, {8, 0}, {0, -24}, {-8, 0}});
    arrow.stroke = in, arrow.stroke_width = 3;
    return arrow;
}
