/*
 * Splits a clipping outline into convex counterclockwise pieces and cuts triangles down to them.
 * `start` places the outline by the pose and keeps its pieces; `cut` in the header then runs
 * `cut_by` for each piece on the corners in `left_`. Each slot has to be passed to `end`, so that
 * the clipping stops after the end slot.
 */
#include "skeleton/skeleton_clipping.hpp"

#include <algorithm>

namespace skeletal {

namespace {

// Above 0 where the way a, b, c turns left.
float turn(vec2 a, vec2 b, vec2 c) { return cross(b - a, c - b); }

bool convex(const std::vector<vec2>& polygon) {
    for (std::size_t i = 0, n = polygon.size(); i < n; ++i)
        if (turn(polygon[i], polygon[(i + 1) % n], polygon[(i + 2) % n]) < 0) return false;
    return true;
}

}  // namespace

std::vector<std::vector<vec2>> triangulate(std::vector<vec2> polygon) {
    std::vector<std::vector<vec2>> triangles;
    while (polygon.size() > 3) {
        // An ear: a corner that turns left with no other corner inside.
        std::size_t n = polygon.size(), ear = 0;
        for (; ear < n; ++ear) {
            vec2 a = polygon[(ear + n - 1) % n], b = polygon[ear], c = polygon[(ear + 1) % n];
            bool holds_another = std::any_of(polygon.begin(), polygon.end(), [&](vec2 p) {
                return p != a && p != b && p != c && turn(a, b, p) >= 0 && turn(b, c, p) >= 0 && turn(c, a, p) >= 0;
            });
            if (turn(a, b, c) > 0 && !holds_another) break;
        }
        // A search without success leaves `ear` at n, which becomes 0, so a corner still goes and
        // the loop ends.
        ear %= n;  // an outline that crosses itself has none: any corner will do
        triangles.push_back({polygon[(ear + n - 1) % n], polygon[ear], polygon[(ear + 1) % n]});
        polygon.erase(polygon.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    if (polygon.size() == 3) triangles.push_back(std::move(polygon));
    return triangles;
}

void skeleton_clipping::start(const skeleton& pose, int slot, const attachment& shape) {
    // A second outline is ignored while the first is at work, as `pieces_` holds one outline at a
    // time.
    if (active()) return;
    end_slot_ = shape.end_slot;
    polygon whole;
    pose.place_vertices(slot, shape, [&](std::size_t, vec2 place) { whole.push_back(place); });
    float area = 0;
    for (std::size_t i = 0; i < whole.size(); ++i) area += cross(whole[i], whole[(i + 1) % whole.size()]);
    // The sum is twice the signed area. Below 0 the outline runs clockwise and is turned round,
    // since `convex`, `triangulate` and `cut_by` take left as inside.
    if (area < 0) std::reverse(whole.begin(), whole.end());
    pieces_.clear();
    if (convex(whole)) pieces_.push_back(std::move(whole));
    else pieces_ = triangulate(std::move(whole));
}

void skeleton_clipping::end(int slot) {
    if (slot == end_slot_) end();
}

// Edge by edge, what doesn't lie left of it falls off.
void skeleton_clipping::cut_by(const polygon& piece) {
    for (std::size_t i = 0; i < piece.size() && !left_.empty(); ++i) {
        vec2 from = piece[i], along = piece[(i + 1) % piece.size()] - from;
        next_.clear();
        // Starting from the last corner takes in the edge that closes the polygon.
        vertex a = left_.back();
        float a_side = cross(along, a.place - from);
        for (const vertex& b : left_) {
            float b_side = cross(along, b.place - from);
            if ((a_side > 0) != (b_side > 0)) {
                // Sides of 3 and -1 give 3 / 4: the crossing lies three quarters of the way from a
                // to b. One side is above 0 and the other isn't, so the divisor can't be 0.
                float share = a_side / (a_side - b_side);
                next_.push_back({mix(a.place, b.place, share), mix(a.on_page, b.on_page, share)});
            }
            if (b_side > 0) next_.push_back(b);
            a = b, a_side = b_side;
        }
        left_.swap(next_);
    }
}

}  // namespace skeletal
