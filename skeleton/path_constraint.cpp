#include <algorithm>
#include <cmath>

#include "skeleton/skeleton.hpp"

namespace skeletal {

namespace {

// A path as it lies now: curves from knot to knot, and how far along it each place is.
class track {
public:
    track(const skeleton& pose, int slot, const attachment& path) : closed_(path.closed) {
        points_.clear(), stations_.clear();
        pose.place_vertices(slot, path, [&](std::size_t, vec2 place) { points_.push_back(place); });
        int curves = static_cast<int>(points_.size()) / 3 - (closed_ ? 0 : 1);
        stations_.push_back({0, 0, 0});
        for (int curve = 0; curve < curves; ++curve) {
            if (!path.constant_speed) {  // each curve takes the part of the way that it has at rest
                stations_.push_back({path.lengths[curve], curve, 1});
                continue;
            }
            constexpr int steps = 16;
            vec2 last = place(curve, 0);
            for (int i = 1; i <= steps; ++i) {
                vec2 next = place(curve, i / float(steps));
                float distance = stations_.back().distance + skeletal::length(next - last);
                stations_.push_back({distance, curve, i / float(steps)});
                last = next;
            }
        }
    }

    float length() const { return stations_.back().distance; }

    struct stop {
        vec2 place, ahead;
    };
    // Before and after an open path the way goes straight on.
    stop at(float distance) const {
        if (closed_ && length() > 0) distance -= std::floor(distance / length()) * length();
        float on_path = std::clamp(distance, 0.f, length());
        auto next = std::lower_bound(stations_.begin() + 1, stations_.end() - 1, on_path,
                                     [](const station& s, float d) { return s.distance < d; });
        const station& last = *(next - 1);
        float from = last.curve == next->curve ? last.t : 0, span = next->distance - last.distance;
        float t = from + (next->t - from) * (span > 0 ? (on_path - last.distance) / span : 0);
        // A handle that lies on its knot gives no direction; the way a little further in does.
        vec2 ahead = place(next->curve, std::min(1.f, t + 0.01f)) - place(next->curve, std::max(0.f, t - 0.01f));
        float size = skeletal::length(ahead);
        ahead = size > 0 ? ahead * (1 / size) : vec2{1, 0};
        return {place(next->curve, t) + ahead * (distance - on_path), ahead};
    }

private:
    struct station {
        float distance;
        int curve;
        float t;  // on the curve, 0 to 1
    };

    vec2 place(int curve, float t) const {
        auto point = [&](int i) { return points_[(3 * curve + i) % points_.size()]; };
        float u = 1 - t;
        vec2 near = point(1) * u + point(2) * (3 * t), far = point(3) * (3 * u) + point(4) * t;
        return near * (u * u) + far * (t * t);
    }

    bool closed_;
    // Used by one constraint after the other, so that a frame needs no memory of its own.
    static inline std::vector<vec2> points_;
    static inline std::vector<station> stations_;
};

}  // namespace

bool apply(const path_rule& rule, const constraint& of, const float* values, skeleton& pose) {
    using enum place::path;
    using rotate_mode = path_rule::rotate_mode;
    float turn_mix = values[path_rotate_mix], move_mix = values[path_translate_mix];
    const auto& path = pose.slots[of.target].attachment;
    const transform& holder = pose.bones[pose.data->slots[of.target].bone].world;
    if (!path || path->type != attachment::kind::path || (turn_mix == 0 && move_mix == 0)) return false;

    track way(pose, of.target, *path);
    if (way.length() <= 0) return false;
    float distance = values[position] * (rule.percent_position ? way.length() : 1);
    float offset = rule.rotation * (holder.mirrored() ? -1 : 1);
    track::stop here = way.at(distance);
    vec2 start = here.place;
    for (int index : of.bones) {
        transform& world = pose.bones[index].world;
        float size = pose.data->bones[index].length, reach = size * length(world.x_axis);
        switch (rule.spacing) {
            case path_rule::spacing_mode::percent: distance += values[spacing] * way.length(); break;
            case path_rule::spacing_mode::fixed: distance += values[spacing]; break;
            case path_rule::spacing_mode::length: distance += reach + values[spacing]; break;
        }
        track::stop next = way.at(distance);
        vec2 aim = rule.rotate == rotate_mode::tangent ? here.ahead : next.place - start;

        world.origin = mix(world.origin, start, move_mix);
        if (rule.rotate == rotate_mode::chain_scale && reach > 0)
            world.x_axis = world.x_axis * (1 + (length(aim) / reach - 1) * turn_mix);
        float turn = shorter_way(angle(aim) + offset - angle(world.x_axis)) * turn_mix;
        world.x_axis = turned(world.x_axis, turn), world.y_axis = turned(world.y_axis, turn);

        // In a chain the next bone begins where this one ends.
        bool linked = rule.rotate == rotate_mode::chain && offset == 0;
        start = linked ? mix(next.place, start + world.x_axis * size, turn_mix) : next.place;
        here = next;
        pose.read_back(index);
    }
    return true;
}

}  // namespace skeletal
