// A chain of lines on which an emitter's particles start, each at a random place, instead of in its middle.
// Designers bend it round what glows or burns; it moves, turns and grows with the emitter.
#pragma once

#include <vector>

#include "engine/display/shapes.hpp"

struct emission_shape {
    struct segment {
        float length = 0, angle = 0;                 // a heading; each begins where the last one ends
    };
    std::vector<segment> segments;
    bool use_emitter_rotation = false;               // else what starts on a segment also turns by its angle
    bool corners_only = false;                       // at the beginnings of the segments

    struct start {
        engine::point place;                         // the emitter's coordinates
        float turn = 0;
    };
    start any() const;
    void draw(engine::group& on);

    engine::ref<engine::shape> lines;                // once they are drawn

private:
    engine::point end_of(std::size_t count) const;   // of so many segments
};
