// The paints of the drawing game: plain ones, and those that run from one colour into another.
#pragma once

#include "engine/display/picture.hpp"
#include "engine/events.hpp"

namespace drawing {

struct paint {
    engine::colour from, to;                 // of a plain one: the same

    static paint read(const engine::json& record);  // [r, g, b], or two of them
    void fill(engine::picture& picture, float brightness = 1) const;
};

}  // namespace drawing
