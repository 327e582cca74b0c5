// The brush paints a stroke behind the finger. The double one paints the same once more, mirrored.
#pragma once

#include "game/minigames/common/smooth_stroke.hpp"
#include "game/minigames/drawing/paint.hpp"

namespace drawing {

class brush {
public:
    static constexpr float thinnest = 10, thickest = 53;

    drawing::paint paint;
    float size = (thinnest + thickest) / 2;  // points
    bool is_double = false;

    void put_down(engine::point at) { way_.put_down(at); }    // here a stroke begins
    void stamp_segment(engine::group& on, engine::point to);  // on from where it was
    void lift(engine::group& on, engine::point from);         // until there the stroke has lagged behind the finger

private:
    void stamp(engine::group& on, engine::point at, float direction) const;

    smooth_stroke way_;
};

}  // namespace drawing
