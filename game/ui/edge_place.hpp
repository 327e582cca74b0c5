// Where something stands that belongs to an edge of the screen: so many points from it, clear of notches.
// Layout files write {"left": 29, "bottom": 29}; what isn't named is the middle.
#pragma once

#include <optional>

#include "engine/events.hpp"
#include "engine/geometry.hpp"
#include "game/frame/record.hpp"

struct edge_place {
    std::optional<float> left = {}, right = {}, top = {}, bottom = {};

    engine::point point() const;  // content coordinates
    RECORD_FIELDS(left, right, top, bottom);
};
