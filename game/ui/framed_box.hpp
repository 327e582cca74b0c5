// The board with a cream rim that popups and questions stand on, put together from nine pieces of 25 points.
#pragma once

#include "engine/display/display_object.hpp"

class framed_box : public engine::group {
public:
    framed_box(float width, float height);
    const char* kind() const override { return "framed_box"; }
};
