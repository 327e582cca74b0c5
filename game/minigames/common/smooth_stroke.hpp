// The way of a brush behind a finger: stamps so close to each other that they are one stroke, however fast the finger
// is, with rounded corners.
#pragma once

#include <functional>
#include <vector>

#include "engine/geometry.hpp"

class smooth_stroke {
public:
    using stamp = std::function<void(engine::point at, float direction)>;  // degrees

    void put_down(engine::point at);             // here a stroke begins
    void follow(engine::point to, float size, const stamp& make);  // on from where it was, with stamps of that size
    void lift(engine::point from, float size, const stamp& make);  // until there it has lagged behind the finger

private:
    engine::point at_;
    std::vector<engine::point> smoothed_;        // the middles of the last stamps
};
