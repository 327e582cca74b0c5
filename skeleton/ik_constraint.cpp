/*
 * Turns one or two bones towards a target by changing their own values in the pose. `apply`
 * measures the way to the target from the first bone, then lets `point_at` handle a single bone
 * and `reach_for` a pair. Both write their results through `turn_to` and `grow`, which weigh each
 * change by the rule's mix.
 */
#include <algorithm>
#include <cmath>

#include "skeleton/skeleton.hpp"

namespace skeletal {

namespace {

using own_values = std::array<float, places>;

// Brings a bone's rotation nearer to a goal, the shorter way round.
void turn_to(own_values& own, float goal, float mix) {
    own[place::rotation] += shorter_way(goal - own[place::rotation]) * mix;
}

void grow(own_values& own, float factor, float mix, bool uniform) {
    // The mix weighs the growth, not the size: factor 1.5 at mix 0.5 gives 1.25.
    float by = 1 + (factor - 1) * mix;
    own[place::scale_x] *= by;
    if (uniform) own[place::scale_y] *= by;
}

void point_at(own_values& own, vec2 way, float size, const float* values, bool uniform) {
    using enum place::ik;
    // Shear on x also turns the bone's axis, and a negative scale points it backwards, so both are
    // taken out of the goal.
    turn_to(own, angle(way) - own[place::shear_x] - (own[place::scale_x] < 0 ? 180 : 0), values[ik_mix]);
    float reach = size * std::abs(own[place::scale_x]), distance = length(way);
    if (reach > 0 && ((values[compress] > 0.5f && distance < reach) || (values[stretch] > 0.5f && distance > reach)))
        grow(own, distance / reach, values[ik_mix], uniform);
}

// The last stretch of the way, from `softness` before the full reach, takes twice as long and ends without a jolt.
float soften(float distance, float reach, float softness) {
    float late = distance - (reach - softness);
    if (softness <= 0 || late <= 0) return distance;
    // With reach 100 and softness 10, a distance of 100 becomes 97.5, and from 110 on it is the
    // full 100.
    float left = 1 - std::min(1.f, late / (2 * softness));
    return reach - softness * left * left;
}

// Two bones: the elbow folds until the tip is as far away as the target, then the whole arm turns to it.
void reach_for(own_values& upper, own_values& lower, bool lower_scales, vec2 way, float size, const float* values,
               bool uniform) {
    using enum place::ik;
    upper[place::shear_x] = upper[place::shear_y] = 0;
    vec2 scale{upper[place::scale_x], upper[place::scale_y]}, tip_scale = lower_scales ? scale : vec2{1, 1};
    vec2 elbow{lower[place::x] * scale.x, lower[place::y] * scale.y};
    float forearm = size * lower[place::scale_x];
    auto tip = [&](float fold) {
        vec2 part = direction(fold) * forearm;
        return elbow + vec2{part.x * tip_scale.x, part.y * tip_scale.y};
    };

    float straight = angle({lower[place::x], lower[place::y]}) + (forearm < 0 ? 180 : 0), reach = length(tip(straight));
    float distance = soften(length(way), reach, values[softness] * std::abs(scale.x));
    float open = 0, closed = 180;
    float side = values[bend] < 0 ? -1 : 1;
    if (distance >= reach) {
        closed = 0;
    } else {
        // `open` keeps the tip too far out and `closed` near enough. 22 halvings of 180 degrees
        // leave less than 0.0001. If even the full fold stays too far out, `closed` remains 180.
        for (int i = 0; i < 22; ++i) {
            float half = (open + closed) / 2;
            (length(tip(straight + side * half)) > distance ? open : closed) = half;
        }
    }
    float fold = straight + side * closed;
    // The fold has already set the tip's direction, so the upper bone turns by what is missing to
    // the target.
    turn_to(upper, angle(way) - angle(tip(fold)), values[ik_mix]);
    turn_to(lower, fold - lower[place::shear_x], values[ik_mix]);
    if (values[stretch] > 0.5f && distance > reach && reach > 0) grow(upper, distance / reach, values[ik_mix], uniform);
}

}  // namespace

bool apply(const ik_rule& rule, const constraint& of, const float* values, skeleton& pose) {
    if (values[place::ik_mix] == 0 || !pose.bones[of.target].active) return false;
    // The list must not be empty; a single bone is both first and last.
    int first = of.bones.front(), last = of.bones.back();
    vec2 way = pose.way_to(first, pose.bones[of.target].world.origin);
    float size = pose.data->bones[last].length;
    if (first == last) {
        point_at(pose.bones[first].own, way, size, values, rule.uniform);
    } else {
        inherit how = pose.data->bones[last].inherit;
        bool scales = how == inherit::all || how == inherit::no_rotation_or_reflection;
        reach_for(pose.bones[first].own, pose.bones[last].own, scales, way, size, values, rule.uniform);
    }
    return true;
}

}  // namespace skeletal
