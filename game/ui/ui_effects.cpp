#include "game/ui/ui_effects.hpp"

#include <algorithm>
#include <memory>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/transitions.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/ui/lib_easings.hpp"

namespace ui_effects {

using engine::display_object, engine::transition_params;

namespace {

// As a part of the effect: one that takes its place takes this, too.
void on_next_step(display_object& object, const std::string& effect, const std::function<void()>& callback) {
    if (callback) engine::start_transition(object, {.name = effect, .time = 0, .on_complete = callback});
}

// The lists of a chain must say something for each of its steps.
struct needed_list {
    const std::vector<float>& values;
    const char *missing, *unequal;
};

bool complete(const std::vector<double>& times, std::initializer_list<needed_list> lists) {
    const char* fault = times.empty() ? "Times table not provided!" : nullptr;
    for (auto& list : lists)
        if (!fault)
            fault = list.values.empty() ? list.missing : list.values.size() != times.size() ? list.unequal : nullptr;
    if (fault) utils::print_debug("UI EFFECTS", fault);
    return !fault;
}

using step_maker = std::function<transition_params(std::size_t)>;  // where a step goes

// A step that ends between two of the game's leaves the rest to the next one, so that the whole lasts as long as its times.
void run(display_object& object, const std::shared_ptr<const effect_params>& chain, const step_maker& step,
         std::size_t i = 0, double ahead = 0) {
    auto params = step(i);
    params.name = chain->name;
    params.time = chain->times[i];
    params.delay = -ahead;
    const double end = engine::clock::game_ms() - ahead + params.time;
    if (i < chain->easings.size()) params.shape = lib_easings::named(chain->easings[i]);
    params.on_complete = [&object, chain, step, i, end] {
        const double late = std::min(engine::clock::game_ms() - end, engine::step_ms);  // longer: it was paused
        if (i + 1 < chain->times.size()) {
            if (i < chain->step_callbacks.size() && chain->step_callbacks[i]) chain->step_callbacks[i]();
            run(object, chain, step, i + 1, late);
        } else if (chain->loop) {
            run(object, chain, step, 0, late);
        } else {
            on_next_step(object, chain->name, chain->callback);
        }
    };
    engine::start_transition(object, std::move(params));
}

void stop(display_object& object, const effect_params& params) {
    engine::cancel_transitions(object, params.name);
    on_next_step(object, params.name, params.callback);
}

}  // namespace

void bounce(display_object& object, const effect_params& params) {
    if (params.action == action::stop) {
        stop(object, params);
        object.x_scale = params.end_scale_x, object.y_scale = params.end_scale_y;
        return;
    }
    auto chain = std::make_shared<const effect_params>(params);
    auto& x = chain->scales_x.empty() ? chain->scales : chain->scales_x;
    auto& y = chain->scales_y.empty() ? chain->scales : chain->scales_y;
    const char* unequal = "Lenghts of times and scales tables must match!";
    if (!complete(params.times,
                  {{x, "Scales table (x) not provided!", unequal}, {y, "Scales table (y) not provided!", unequal}}))
        return;
    object.x_scale = params.start_scale_x.value_or(object.x_scale);
    object.y_scale = params.start_scale_y.value_or(object.y_scale);
    if (params.times.front() == 0) {  // from now on, not from the next picture
        if (!params.x_fixed) object.x_scale = x.front() * params.flipped;
        if (!params.y_fixed) object.y_scale = y.front();
    }
    object.visible = true;
    run(object, chain, [chain, &x, &y](std::size_t i) {
        transition_params to;
        if (!chain->x_fixed) to.x_scale = x[i] * chain->flipped;
        if (!chain->y_fixed) to.y_scale = y[i];
        return to;
    });
}

void bouncexy(display_object& object, const effect_params& params) {
    if (params.action == action::stop) return stop(object, params);
    const auto &x = params.offsets_x, &y = params.offsets_y;
    if (!complete(params.times,
                  {{x, "Offsets x table not provided!", "Lenghts of times and x offsets tables must match!"},
                   {y, "Offsets y table not provided!", "Lenghts of times and y offsets tables must match!"}}))
        return;
    auto chain = std::make_shared<const effect_params>(params);
    run(object, chain, [chain](std::size_t i) {
        return transition_params{.x = chain->offsets_x[i], .y = chain->offsets_y[i], .relative = !chain->fixed};
    });
}

void bounce_alpha(display_object& object, const effect_params& params) {
    if (params.action == action::stop) return stop(object, params);
    if (!complete(params.times,
                  {{params.values, "Scales table not provided!", "Lenghts of times and scales tables must match!"}}))
        return;
    auto chain = std::make_shared<const effect_params>(params);
    run(object, chain, [chain](std::size_t i) { return transition_params{.alpha = chain->values[i]}; });
}

namespace {

// One cycle: out to one side, across to the other, and back; a half one only out and back.
struct shaking {
    shake_params params;
    float angle, rest;
    double cycle_time = 0;
    int phase = 0, cycles = 0;
};

void move_pivot(display_object& object, const shake_params& params, float direction) {
    auto* picture = dynamic_cast<engine::picture*>(&object);
    if (!picture || (params.xReference_offset == 0 && params.yReference_offset == 0)) return;
    picture->move_anchor(picture->anchor_x + direction * params.xReference_offset / picture->w,
                         picture->anchor_y + direction * params.yReference_offset / picture->h);
}

void end(display_object& object, const shake_params& params) {
    object.rotation = 0;
    move_pivot(object, params, -1);
}

void swing(display_object& object, const std::shared_ptr<shaking>& state) {
    auto& [params, angle, rest, cycle_time, phase, cycles] = *state;
    if (phase == 3) phase = 0, ++cycles;
    if (++phase > 1 && params.turn_callback) params.turn_callback();
    if (params.loops && cycles >= params.loops) {
        end(object, params);
        if (params.callback) params.callback();
        return;
    }

    float target = rest;
    double part = params.half_shake ? 0.5 : 0.25;
    const std::size_t turn = phase - 1;
    if (phase == 1) {
        cycle_time = engine::random_int(int(params.time_min), int(std::max(params.time_min, params.time_max)));
        target = angle, angle *= 1 - params.angle_decrease_factor;
    } else if (phase == 2 && !params.half_shake) {
        target = -angle, angle *= 1 - params.angle_decrease_factor;
        part = 0.5;
    } else {
        phase = 3;
    }
    engine::start_transition(object, {
        .name = params.name,
        .rotation = target,
        .time = cycle_time * part,
        .shape = turn < params.easings.size() ? lib_easings::named(params.easings[turn]) : engine::easings::linear,
        .on_complete = [&object, state] { swing(object, state); },
        .on_cancel = [&object, state] { end(object, state->params); },
    });
}

}  // namespace

void shake(display_object& object, const shake_params& params) {
    engine::cancel_transitions(object, params.name);
    if (params.action == action::stop) {
        object.rotation = 0;
        return on_next_step(object, params.name, params.callback);
    }
    move_pivot(object, params, 1);
    swing(object, std::make_shared<shaking>(shaking{params, params.angle, object.rotation}));
}

}  // namespace ui_effects
