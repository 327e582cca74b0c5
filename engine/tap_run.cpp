#include "engine/tap_run.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "engine/touch_order.hpp"

namespace engine::tap_run {

namespace {

constexpr double pause = 1000;                 // ms that end a run
constexpr float near = 40;                     // points

struct {
    int number = 0;
    box taps;                                  // around all of them
    point ended;                               // where the finger was last
    double lifted = -pause;                    // game time, ms
    bool is_first = false;                     // that tap is the run's first
} run;

// What could be touched when the run began, and what was.
struct things {
    std::vector<ref<display_object>> there;
    std::optional<ref<display_object>> touched;
};

things& at_first() {
    static auto& all = *new things;
    return all;
}

bool is_near(point at, const box& area) {
    const point next{std::clamp(at.x, area.x_min, area.x_max), std::clamp(at.y, area.y_min, area.y_max)};
    return std::hypot(at.x - next.x, at.y - next.y) <= near;
}

void list(display_object& object) {
    if (!takes_touches(object)) return;
    if (object.touch) at_first().there.emplace_back(object);
    if (auto* parent = dynamic_cast<group*>(&object))
        for (auto& child : parent->children()) list(*child);
}

}  // namespace

int number() { return run.number; }
bool goes_on() { return clock::game_ms() - run.lifted < pause; }

bool began_before(const display_object& thing) {
    const auto& [there, touched] = at_first();
    return (touched && !*touched) || std::ranges::find(there, &thing, &ref<display_object>::get) == there.end();
}

void renew(const display_object& thing) {
    std::erase_if(at_first().there, [&](const auto& each) { return each == &thing; });
}

void put_down(point at) {
    const box here{at.x, at.y, at.x, at.y};
    run.is_first = !goes_on() || !(is_near(at, run.taps) || is_near(run.ended, here));
    if (!run.is_first) return run.taps.include(at);
    run.taps = here;
    ++run.number;
    at_first() = {};
    list(stage());
}

void taken_by(const ref<display_object>& thing) {
    if (run.is_first) at_first().touched = thing;
}

void lift(point at) {
    run.ended = at;
    run.lifted = clock::game_ms();
}

void end() { run.lifted = -pause; }

}  // namespace engine::tap_run
