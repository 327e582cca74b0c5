// An air bubble that grows and trembles on its way up.
#pragma once

#include <functional>

#include "engine/display/picture.hpp"

struct rising_bubble {
    engine::point from;
    float top = 0;                                 // where it ends
    double time = 0, delay = 0;                    // ms
    float size = 1;                                // of 20 points, at last
    std::function<void(engine::image&)> on_top = [](engine::image& bubble) { bubble.remove(); };
};

engine::image& add_bubble(engine::group& in, rising_bubble how);
