/*
 * Decides whether a touch goes on with the present run of taps or begins a new one, and keeps what
 * the run has met. For each touch put_down() comes first and files the taker of the tap before;
 * taken_by() then names the new one, and lift() notes place and time for the next put_down(). A
 * new run empties the lists that began_before() and was_tapped() read.
 */
#include "engine/tap_run.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "engine/timers.hpp"
#include "engine/touch_order.hpp"

namespace engine::tap_run {

namespace {

constexpr double pause = 1000;                 // ms that end a run
constexpr float near = 40;                     // points

struct {
    int number = 0;
    box taps;                                  // around all of them
    point ended;                               // where the finger was last
    // A second before game time 0, so that the first tap finds no run to go on with.
    double began = -pause, lifted = -pause;    // game time, ms
} run;

struct things {
    std::vector<ref<display_object>> there;    // could be touched when the run began
    std::vector<ref<display_object>> tapped;   // what took the taps, in their order, but for the latest
    ref<display_object> taker;                 // of the latest
    ref<display_object> renewed;               // the latest that was
};

things& in_run() {
    static auto& all = *new things;
    return all;
}

bool has(const std::vector<ref<display_object>>& all, const display_object& thing) {
    return std::ranges::find(all, &thing, &ref<display_object>::get) != all.end();
}

bool is_near(point at, const box& area) {
    // The nearest point of the area. A tap at (150, 140) is 50 points from a box that ends at
    // (120, 100), so it isn't near.
    const point next{std::clamp(at.x, area.x_min, area.x_max), std::clamp(at.y, area.y_min, area.y_max)};
    return std::hypot(at.x - next.x, at.y - next.y) <= near;
}

void list(display_object& object) {
    if (!takes_touches(object)) return;
    if (object.touch) in_run().there.emplace_back(object);
    if (auto* parent = dynamic_cast<group*>(&object))
        for (auto& child : parent->children()) list(*child);
}

}  // namespace

int number() { return run.number; }
bool goes_on() { return clock::game_ms() - run.lifted < pause; }
double lasts_ms() { return clock::game_ms() - run.began; }

void when_over(mortal& owner, std::function<void()> then) {
    start_timer(owner, pause, [then = std::move(then)] {
        // A touch during the wait drops `then` for good instead of putting it off.
        if (touch::untouched_ms() > pause - step_ms) then();
    });
}

bool began_before(const display_object& thing) {
    const auto& [there, tapped, taker, renewed] = in_run();
    // Stays true for a renewed thing until a later put_down() files it among the tapped.
    if (renewed == &thing) return !has(tapped, thing);
    // An empty reference for the first tap makes everything but the renewed thing count as come
    // since.
    return (!tapped.empty() && !tapped.front()) || !has(there, thing);
}

bool was_tapped(const display_object& thing) { return has(in_run().tapped, thing); }

void renew(display_object& thing) {
    std::erase(in_run().tapped, &thing);
    in_run().renewed = thing;
}

void put_down(point at) {
    const box here{at.x, at.y, at.x, at.y};
    if (goes_on() && (is_near(at, run.taps) || is_near(run.ended, here))) {
        // Filed only now, so that was_tapped() doesn't count the tap in hand.
        in_run().tapped.push_back(in_run().taker);
        return run.taps.include(at);
    }
    run.taps = here;
    run.began = clock::game_ms();
    ++run.number;
    in_run() = {};
    list(stage());
}

void taken_by(const ref<display_object>& thing) { in_run().taker = thing; }

void lift(point at) {
    run.ended = at;
    run.lifted = clock::game_ms();
}

void end() { run.lifted = -pause; }

}  // namespace engine::tap_run
