// The bounding boxes that a figure wears, as polygons where they are seen now: what can be touched of it.
// They follow the figure only when `update` is called.
#pragma once

#include <vector>

#include "skeleton/skeleton.hpp"

namespace skeletal {

class skeleton_bounds {
public:
    struct box {
        int slot;
        std::shared_ptr<const skeletal::attachment> attachment;
        std::vector<vec2> polygon;

        bool contains(vec2 point) const;
    };

    std::vector<box> boxes;  // in the order of the slots
    vec2 min, max;           // around all of them

    void update(const skeleton& pose);
    const box* hit(vec2 point) const;  // the last one that holds the point
};

}  // namespace skeletal
