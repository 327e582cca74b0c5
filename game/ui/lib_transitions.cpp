/*
 * Builds motions from transitions of the owner, later stages being started by the `on_complete` of
 * earlier ones. The bounce is a squash and a spring back. The jump squashes the picture on its
 * lower edge, then sends it up and down while its scale springs back and the shadow shrinks and
 * grows. Landing puts the anchors back.
 */
#include "game/ui/lib_transitions.hpp"

namespace lib_transitions {

using namespace engine::easings;

void elastic_bounce(game_object& owner, engine::display_object* target, elastic_bounce_params params) {
    auto& moved = target ? *target : owner;
    // Copied first: the lambda takes `params` by move, and the order in which the arguments are
    // made isn't fixed.
    const auto name = params.name;
    owner.create_transition(name, moved, {
        .x_scale = params.s1, .y_scale = params.s2, .time = params.t1, .shape = out_sine,
        .on_complete = [&owner, &moved, params = std::move(params)] {
            owner.create_transition(params.name, moved, {.x_scale = 1, .y_scale = 1, .time = params.t2,
                                                         .shape = out_elastic, .on_complete = params.onComplete});
        },
    });
}

namespace {

// Stands a picture on its lower edge, and answers how to put it back.
std::function<void()> stand_on_edge(engine::picture& picture) {
    // A picture that stands on its edge already needs no way back; otherwise the anchor returns to
    // the middle, 0.5.
    if (picture.anchor_y == 1) return [] {};
    picture.move_anchor(picture.anchor_x, 1);
    return [&picture] { picture.move_anchor(picture.anchor_x, 0.5f); };
}

void jump(game_object& owner, engine::picture& moved, engine::picture* shadow, const std::string& name,
          const std::function<void()>& land) {
    // Both ways are relative and cancel out: from y 400 up to 370 in 200 ms, then back to 400 in
    // 500. `land` runs after that.
    owner.create_transition(name + "_up1", moved, {
        .y = -30, .time = 200, .shape = out_sine, .relative = true,
        .on_complete = [&owner, &moved, name, land] {
            owner.create_transition(name + "_down1", moved, {.y = 30, .time = 500, .shape = out_bounce,
                                                             .relative = true, .on_complete = land});
        },
    });
    if (shadow)
        owner.create_transition("sq_shadow1", *shadow, {
            .x_scale = 0.6f, .y_scale = 0.6f, .time = 200, .shape = out_sine,
            .on_complete = [&owner, shadow] {
                owner.create_transition("sq_shadow2", *shadow,
                                        {.x_scale = 1, .y_scale = 1, .time = 500, .shape = out_bounce});
            },
        });
    owner.create_transition(name + "_sq2", moved, {.x_scale = 1, .y_scale = 1, .time = 500, .shape = out_elastic});
}

}  // namespace

void elastic_jump(game_object& owner, engine::picture& target, const elastic_jump_params& params) {
    const std::string squash = params.name + "_sq1";
    // These three stages together span the jump. A second one begun midway would find the anchor
    // at 1 already and get an empty way back.
    for (auto& step : {squash, params.name + "_up1", params.name + "_down1"})
        if (owner.transitions[step].running()) return;
    owner.play_sound("bottle_jump");

    auto* shadow = owner.item<engine::picture>(params.shadow_suffix);
    std::function<void()> shadow_back = [] {}, target_back = stand_on_edge(target);
    if (shadow) shadow_back = stand_on_edge(*shadow), shadow->to_front();
    // After the shadow, so that the picture lies above it.
    target.to_front();
    owner.create_transition(squash, target, {
        .x_scale = 1.2f, .y_scale = 0.8f, .time = 200, .shape = in_sine,
        .on_complete = [&owner, &target, shadow, name = params.name, shadow_back, target_back] {
            jump(owner, target, shadow, name, [shadow_back, target_back] { shadow_back(), target_back(); });
        },
    });
}

}  // namespace lib_transitions
