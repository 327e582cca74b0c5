/*
 * Rebuilds the polygons of the worn bounding boxes from a pose and tests points against them.
 * `update` goes through the slots and widens the rectangle with each corner; `hit` reads what the
 * last `update` left, starting at the end of the list, so the box of the latest slot wins.
 */
#include "skeleton/skeleton_bounds.hpp"

#include <algorithm>
#include <limits>

namespace skeletal {

void skeleton_bounds::update(const skeleton& pose) {
    constexpr float far = std::numeric_limits<float>::max();
    min = {far, far}, max = {-far, -far};
    std::size_t count = 0;
    for (int slot = 0; slot < static_cast<int>(pose.slots.size()); ++slot) {
        const auto& worn = pose.slots[slot].attachment;
        if (!worn || worn->type != attachment::kind::bounding_box || !pose.bones[pose.data->slots[slot].bone].active)
            continue;
        // Boxes of the last call are written over, so that their polygons keep their memory.
        if (count == boxes.size()) boxes.emplace_back();
        box& next = boxes[count++];
        next.slot = slot, next.attachment = worn;
        next.polygon.clear();
        pose.place_vertices(slot, *worn, [&](std::size_t, vec2 place) {
            next.polygon.push_back(place);
            min = {std::min(min.x, place.x), std::min(min.y, place.y)};
            max = {std::max(max.x, place.x), std::max(max.y, place.y)};
        });
    }
    boxes.resize(count);
    // Without a box the limits would stay turned inside out, from far to -far.
    if (boxes.empty()) min = max = {};
}

const skeleton_bounds::box* skeleton_bounds::hit(vec2 point) const {
    auto found = std::find_if(boxes.rbegin(), boxes.rend(), [&](const box& each) { return each.contains(point); });
    return found == boxes.rend() ? nullptr : &*found;
}

bool skeleton_bounds::box::contains(vec2 point) const {
    // A ray to the right crosses the outline an odd number of times.
    bool inside = false;
    vec2 a = polygon.empty() ? vec2{} : polygon.back();
    for (vec2 b : polygon) {
        // A corner level with the point counts as below, so an outline passing through it is
        // crossed once. Level edges drop out before the division by their height.
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
            inside = !inside;
        a = b;
    }
    return inside;
}

}  // namespace skeletal
