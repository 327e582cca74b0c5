/*
 * Finds the key before a time on a line and the share of the way to the next one. `find` searches
 * the sorted times and, for a curved way, hands the share of time to the curve, which solves for
 * its parameter there and returns the value.
 */
#include "skeleton/clip.hpp"

#include <algorithm>

namespace skeletal {

float clip::curve::operator()(float time) const {
    // Both coordinates are cubic in a common parameter; halving is safe where the curve's time stands still.
    auto at = [](float u, float first, float second) {
        float v = 1 - u;
        return u * (3 * v * (v * first + u * second) + u * u);
    };
    float low = 0, high = 1, u = time;
    for (int i = 0; i < 12; ++i) {
        float off = at(u, start.x, end.x) - time;
        if (std::abs(off) < 1e-5f) break;
        (off > 0 ? high : low) = u;
        float slope = 3 * ((1 - u) * (1 - u) * start.x + 2 * u * (1 - u) * (end.x - start.x) + u * u * (1 - end.x));
        // A slope of 0 makes this infinite or undefined; the comparison below then fails and the
        // range is halved.
        float next = u - off / slope;
        u = next > low && next < high ? next : (low + high) / 2;
    }
    return at(u, start.y, end.y);
}

clip::moment clip::find(const line& on, float time) const {
    auto first = times.begin() + on.first, end = times.begin() + on.last + 1;
    auto after = std::upper_bound(first, end, time);
    if (after == first) return {};
    int key = static_cast<int>(after - first) - 1, way = ways[on.first + key];
    if (after == end || way == stepped) return {key, 0};
    float before = *(after - 1), share = (time - before) / (*after - before);
    return {key, way == linear ? share : curves[way](share)};
}

}  // namespace skeletal
