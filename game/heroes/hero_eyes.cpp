#include "game/heroes/hero_eyes.hpp"

#include <cmath>

#include "game/heroes/hero.hpp"
#include "game/rooms/hero_item.hpp"

using engine::point;

namespace {
constexpr float reach = 8;                 // units that an eye moves at most
constexpr float hero_face = 100;           // above his feet
}  // namespace

void hero_eyes::init() {
    auto& skeleton = *hero_.skeleton;
    const char* names[] = {"EYE l", "EYE r"};
    for (int side = 0; side < 2; ++side) {
        eye& eye = eyes_[side];
        eye.bone = hero_.bone(names[side]);
        const float* setup = &skeleton.data->setup[skeleton.data->bone_places(eye.bone)];
        eye.rest = eye.now = {setup[skeletal::place::x], setup[skeletal::place::y]};
    }
}

void hero_eyes::set_target(engine::display_object* target) {
    target_ = target;
    if (!target) follow(false);
}

void hero_eyes::follow(bool on) {
    if (!on && hero_.follow_eyes) hero_.eyes_back_transition = true;
    if (!on) target_ = nullptr;
    hero_.follow_eyes = on;
}

void hero_eyes::update() {
    const bool left = move(eyes_[0]), right = move(eyes_[1]);
    if (left && right && !target_) hero_.eyes_back_transition = false;
}

bool hero_eyes::move(eye& eye) {
    auto& skeleton = *hero_.skeleton;
    point goal = eye.rest;
    if (const auto* target = target_.get()) {
        const auto& head = skeleton.bones[skeleton.data->bones[eye.bone].parent].world;
        point at = target->to_content({});
        if (dynamic_cast<const hero_item*>(target)) at.y -= hero_face;
        at = hero_.layer("character")->to_local(at);
        const skeletal::vec2 way = skeletal::vec2{at.x, at.y} - head({eye.rest.x, eye.rest.y});
        const float distance = skeletal::length(way);
        if (distance > 0) {
            const auto by = head.turn_back(way * (std::min(reach, distance) / distance));
            goal.x += by.x, goal.y += by.y;
        }
    }
    auto ease = [](float& now, float goal) { now += std::abs(goal - now) < 1 ? goal - now : (goal - now) / 10; };
    ease(eye.now.x, goal.x), ease(eye.now.y, goal.y);
    skeleton.value(eye.bone, skeletal::place::x) = eye.now.x;
    skeleton.value(eye.bone, skeletal::place::y) = eye.now.y;
    return eye.now == goal;
}
