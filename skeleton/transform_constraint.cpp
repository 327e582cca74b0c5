/*
 * Makes bones follow a target bone, with four mixes that say how far. A local rule changes the
 * bones' own values in `follow_own`; otherwise `follow_seen` changes their world axes and origin,
 * and `read_back` is called for the bone afterwards. Inactive bones are passed over. The result is
 * false, with the pose untouched, when the mixes are all 0 or the target is inactive.
 */
#include "skeleton/skeleton.hpp"

namespace skeletal {

namespace {

struct mixes {
    float rotate, translate, scale, shear;
};

void follow_seen(transform& bone, const transform& target, const transform_rule& rule, const mixes& mix) {
    using enum place::bone;
    const auto& offset = rule.offset;
    float way = target.mirrored() ? -1 : 1;  // in a mirrored target offsets turn the other way

    // A relative rule turns the bone by the target's angle, an absolute one by the difference
    // between the two. From 10 to 50 with a mix of 0.5, the bone turns by 20.
    float turn = angle(target.x_axis) + offset[rotation] * way - (rule.relative ? 0 : angle(bone.x_axis));
    turn = shorter_way(turn) * mix.rotate;
    bone.x_axis = turned(bone.x_axis, turn), bone.y_axis = turned(bone.y_axis, turn);

    vec2 goal = target({offset[x], offset[y]});
    bone.origin += (rule.relative ? goal : goal - bone.origin) * mix.translate;

    auto resize = [&](vec2& axis, float goal) {
        // For a relative rule the goal itself is the factor. Otherwise a length of 2 with a goal
        // of 3 and a mix of 0.5 is multiplied by 1.25, which gives 2.5. An axis of length 0 is
        // left alone, as the division needs a size.
        float size = rule.relative ? 1 : length(axis);
        if (size > 0) axis = axis * (1 + (goal / size - 1) * mix.scale);
    };
    resize(bone.x_axis, length(target.x_axis) + offset[scale_x]);
    resize(bone.y_axis, length(target.y_axis) + offset[scale_y]);

    auto between = [](const transform& axes) { return angle(axes.y_axis) - angle(axes.x_axis); };
    // Axes without shear stand 90 apart, so a relative rule adds only what the target leans beyond
    // that.
    float lean = between(target) + offset[shear_y] * way - (rule.relative ? 90 : between(bone));
    bone.y_axis = turned(bone.y_axis, shorter_way(lean) * mix.shear);
}

void follow_own(std::array<float, places>& bone, const std::array<float, places>& target, const transform_rule& rule,
                const mixes& mix) {
    using enum place::bone;
    auto add = [&](place::bone what, float share) {
        float goal = target[what] + rule.offset[what];
        bool turns = what == rotation || what == shear_y;
        float way = rule.relative ? goal : goal - bone[what];
        bone[what] += (turns ? shorter_way(way) : way) * share;
    };
    auto resize = [&](place::bone what) {
        float goal = target[what] + rule.offset[what];
        if (rule.relative) bone[what] *= 1 + (goal - 1) * mix.scale;
        else bone[what] += (goal - bone[what]) * mix.scale;
    };
    add(rotation, mix.rotate), add(x, mix.translate), add(y, mix.translate), add(shear_y, mix.shear);
    resize(scale_x), resize(scale_y);
}

}  // namespace

bool apply(const transform_rule& rule, const constraint& of, const float* values, skeleton& pose) {
    mixes mix{values[place::rotate_mix], values[place::translate_mix], values[place::scale_mix],
              values[place::shear_mix]};
    const skeleton::bone& target = pose.bones[of.target];
    if ((mix.rotate == 0 && mix.translate == 0 && mix.scale == 0 && mix.shear == 0) || !target.active) return false;
    for (int index : of.bones) {
        skeleton::bone& bone = pose.bones[index];
        if (!bone.active) continue;
        if (rule.local) {
            follow_own(bone.own, target.own, rule, mix);
        } else {
            follow_seen(bone.world, target.world, rule, mix);
            pose.read_back(index);
        }
    }
    return true;
}

}  // namespace skeletal
