// Cuts what is drawn to the outline of a clipping attachment, from its slot to its end slot.
// Any simple outline will do: it is split into convex pieces, and a triangle is cut by each of them.
#pragma once

#include <vector>

#include "skeleton/skeleton.hpp"

namespace skeletal {

// A drawn vertex and its place on the atlas page.
struct vertex {
    vec2 place, on_page;
};

class skeleton_clipping {
public:
    void start(const skeleton& pose, int slot, const attachment& outline);
    void end(int slot);  // after each slot: ends with the outline's last one
    void end() { end_slot_ = -1; }
    bool active() const { return end_slot_ >= 0; }

    // Calls `draw(corners)` with each convex polygon that is left of the triangle.
    template <class Draw>
    void cut(const vertex (&triangle)[3], Draw&& draw) {
        for (std::size_t piece = 0; piece < pieces_.size(); ++piece) {
            left_.assign(std::begin(triangle), std::end(triangle));
            cut_by(pieces_[piece]);
            if (left_.size() >= 3) draw(left_);
        }
    }

private:
    using polygon = std::vector<vec2>;  // counterclockwise

    void cut_by(const polygon& piece);

    int end_slot_ = -1;
    std::vector<polygon> pieces_;
    std::vector<vertex> left_, next_;
};

// A polygon's triangles, as counterclockwise corners; the polygon is simple and counterclockwise.
std::vector<std::vector<vec2>> triangulate(std::vector<vec2> polygon);

}  // namespace skeletal
