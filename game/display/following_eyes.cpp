/*
 * Shifts two bones of a skeleton toward a target by at most a set reach. `init` notes where each
 * bone rests, `look_at` sets the target, and each `update` eases both eyes a step and writes their
 * places into the figure. They are at rest once both have arrived and no target is left.
 */
#include "game/display/following_eyes.hpp"

#include <cmath>

using engine::point;

void following_eyes::init(drawn_skeleton& figure, std::array<std::string_view, 2> bones, float reach) {
    figure_ = figure.weak_from_this();
    reach_ = reach;
    const auto& data = *figure.data;
    for (std::size_t side = 0; side < eyes_.size(); ++side) {
        eye& eye = eyes_[side];
        eye.bone = data.findBone(bones[side]);
        const float* setup = &data.setup[data.bone_places(eye.bone)];
        eye.rest = eye.now = {setup[skeletal::place::x], setup[skeletal::place::y]};
    }
}

void following_eyes::look_at(engine::display_object* target, float above) {
    target_ = target, above_ = above;
    if (target) at_rest_ = false;
}

void following_eyes::update() {
    // Both moves run before the `&&`, which would otherwise skip the second eye while the first is
    // still under way.
    const bool left = move(eyes_[0]), right = move(eyes_[1]);
    at_rest_ = left && right && !target_;
}

bool following_eyes::move(eye& eye) {
    const auto figure = figure_.lock();
    if (!figure) return true;
    point goal = eye.rest;
    if (const auto* target = target_.get()) {
        const auto& head = figure->bones[figure->data->bones[eye.bone].parent].world;
        point at = target->to_content({});
        at.y -= above_;
        at = figure->group->to_local(at);
        const skeletal::vec2 way = skeletal::vec2{at.x, at.y} - head({eye.rest.x, eye.rest.y});
        const float distance = skeletal::length(way);
        if (distance > 0) {
            // With a reach of 3 and a distance of 12 the way shrinks to a quarter; within reach it
            // is kept whole.
            const auto by = head.turn_back(way * (std::min(reach_, distance) / distance));
            goal.x += by.x, goal.y += by.y;
        }
    }
    // A gap of 20 shrinks by 2, then by 1.8; below 1 it is closed at once, or the eye would only
    // creep nearer.
    auto ease = [](float& now, float goal) { now += std::abs(goal - now) < 1 ? goal - now : (goal - now) / 10; };
    ease(eye.now.x, goal.x), ease(eye.now.y, goal.y);
    figure->value(eye.bone, skeletal::place::x) = eye.now.x;
    figure->value(eye.bone, skeletal::place::y) = eye.now.y;
    return eye.now == goal;
}
