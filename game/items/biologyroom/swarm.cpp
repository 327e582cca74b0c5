#include "game/items/biologyroom/swarm.hpp"

#include <cmath>
#include <numbers>

#include "engine/clock.hpp"
#include "engine/timers.hpp"
#include "engine/transitions.hpp"
#include "game/items/biologyroom/biologyroom.hpp"

namespace biologyroom {

using engine::point;
using engine::start_transition;

namespace {

constexpr double appears = 200;                // ms

point any_in(const engine::box& area) {
    return {float(engine::random_int(int(area.x_min), int(area.x_max))),
            float(engine::random_int(int(area.y_min), int(area.y_max)))};
}

}  // namespace

void swarm::start() {
    if (all_.empty()) {
        for (int n = 0; n < how_.count; ++n) {
            const int any = engine::random_int(0, int(how_.pictures.size()) - 1);
            all_.push_back(in_.add<engine::image>(how_.pictures[std::size_t(any)], how_.size.x, how_.size.y));
            all_.back()->set_scale(unseen);
        }
    }
    for (int n = 0; n < how_.count; ++n) drift(n);
}

void swarm::stop() {
    for (const auto& one : all_) {
        engine::cancel_transitions(*one);
        start_transition(*one, {.x_scale = unseen, .y_scale = unseen, .time = appears});
    }
}

void swarm::drift(int n) {
    engine::image& one = *all_[std::size_t(n)];
    engine::cancel_transitions(one);
    const std::size_t group = std::size_t(n) * how_.from.size() / std::size_t(how_.count);
    const point from = any_in(how_.from[group]);
    point to = any_in(how_.to[group]);
    if (how_.falls) to.x = from.x;
    one.x = from.x, one.y = from.y;
    one.set_scale(unseen);
    one.rotation = how_.points_ahead ? std::atan2(from.x - to.x, to.y - from.y) * 180 / std::numbers::pi_v<float> : 0;

    const double delay = n * how_.apart + engine::random_int(1, int(how_.random_delay)), whole = how_.time + how_.rest;
    start_transition(one, {.x_scale = 1, .y_scale = 1, .time = appears, .delay = delay});
    start_transition(one, {.x = to.x, .y = to.y, .rotation = one.rotation + (how_.falls ? 360 : 0), .time = how_.time,
                           .delay = delay});
    start_transition(one, {.x_scale = unseen, .y_scale = unseen, .time = appears, .delay = delay + whole - appears,
                           .on_complete = [this, n] { drift(n); }});
}

}  // namespace biologyroom
