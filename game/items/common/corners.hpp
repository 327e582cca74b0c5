// Pictures that bend or turn in space: a transition moves their four corners together.
#pragma once

#include "engine/display/picture.hpp"
#include "engine/transitions.hpp"

inline std::vector<engine::moving_number> corners_to(engine::corners& now, const engine::corners& to) {
    return {{&now.x1, to.x1}, {&now.y1, to.y1}, {&now.x2, to.x2}, {&now.y2, to.y2},
            {&now.x3, to.x3}, {&now.y3, to.y3}, {&now.x4, to.x4}, {&now.y4, to.y4}};
}
