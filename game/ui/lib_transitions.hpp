// Two ready-made motions of room items: a squash that springs back, and a little jump with a shadow.
// They belong to the game object that starts them.
#pragma once

#include "game/display/game_object.hpp"

namespace lib_transitions {

struct elastic_bounce_params {
    std::string name = "elastic_bounce";
    double t1 = 100, t2 = 800;           // ms of the squash and of the way back
    float s1 = 1.1f, s2 = 0.9f;          // width and height of the squash
    std::function<void()> onComplete = {};
};

void elastic_bounce(game_object& owner, engine::display_object* target = nullptr, elastic_bounce_params params = {});

struct elastic_jump_params {
    std::string name = "elastic_jump";
    std::string shadow_suffix = {};      // the owner's item that is the shadow
};

void elastic_jump(game_object& owner, engine::picture& target, const elastic_jump_params& params = {});

}  // namespace lib_transitions
