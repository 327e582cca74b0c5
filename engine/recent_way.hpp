// How far something has moved in the last 0.3 s. A finger can't aim at what has gone by half its size or more.
#pragma once

#include <array>
#include <cmath>

#include "engine/display/display_object.hpp"

namespace engine {

class recent_way {
public:
    void add(point moved) { steps_[next_++ % steps_.size()] = moved; }  // each step
    bool is_too_fast_for(const display_object& part) const {
        point way;
        for (const point& step : steps_) way.x += std::abs(step.x), way.y += std::abs(step.y);
        const box drawn = part.content_bounds();
        return way.x >= drawn.width() / 2 || way.y >= drawn.height() / 2;
    }

private:
    std::array<point, 18> steps_;
    std::size_t next_ = 0;
};

}  // namespace engine
