// What moves a room in a step: 500 transitions, 300 timers that wait and 200 per-frame listeners. The least that they
// need: the same curves over a plain array, and the same calls without owners and guards.
#include <benchmark/benchmark.h>

#include "engine/clock.hpp"
#include "engine/events.hpp"
#include "engine/step.hpp"
#include "engine/timers.hpp"
#include "engine/transitions.hpp"

using namespace engine;

namespace {

// As a mortal, it can be the owner that transitions, timers and listeners are tied to.
struct mover : mortal {
    float x = 0, y = 0;
};

constexpr int transitions_running = 500, timers_waiting = 300, listeners_called = 200;
// This is about 31 years, so no transition ends and no timer falls due while it is measured.
constexpr double for_ever = 1e12;  // ms

void ease_plain_numbers(benchmark::State& state) {
    // There are two numbers for each transition, matching the x and y that move_transitions
    // changes: 1,000 curves in both.
    std::vector<float> numbers(2 * transitions_running);
    float t = 0;
    for (auto _ : state) {
        t += 16;
        for (float& number : numbers) number = easings::in_out_sine(t, 1e12f, 0, 100);
        benchmark::ClobberMemory();
    }
}

void move_transitions(benchmark::State& state) {
    // The movers are held by pointer, so the addresses of their x and y stay valid while the
    // vector grows.
    std::vector<std::unique_ptr<mover>> movers;
    for (int i = 0; i < transitions_running; ++i) {
        auto& one = *movers.emplace_back(std::make_unique<mover>());
        start_transition(one, {.numbers = {{&one.x, 100}, {&one.y, 100}}, .time = for_ever,
                               .shape = easings::in_out_sine});
    }
    for (auto _ : state) {
        // The clock has to go on before each advance, or the transitions would be worked out for
        // the same moment again.
        clock::step();
        transitions::advance();
    }
    // The owners go first, and the transitions then get one more pass without them, outside the
    // timing.
    movers.clear();
    transitions::advance();
}

void wait_for_timers(benchmark::State& state) {
    mover owner;
    for (int i = 0; i < timers_waiting; ++i) start_timer(owner, for_ever, [] {});
    // None is due, so this is the cost of finding that there is nothing to do.
    for (auto _ : state) timers::fire();
}

void call_plain_functions(benchmark::State& state) {
    std::vector<std::function<void()>> functions;
    mover moved;
    for (int i = 0; i < listeners_called; ++i) functions.push_back([&] { moved.x += 1; });
    for (auto _ : state) {
        for (auto& function : functions) function();
    }
}

void call_listeners(benchmark::State& state) {
    std::vector<std::unique_ptr<mover>> movers;
    for (int i = 0; i < listeners_called; ++i) {
        // Each listener has a mover of its own as owner, where call_plain_functions shares one
        // mover among all.
        auto& one = *movers.emplace_back(std::make_unique<mover>());
        events::each_frame(one, events::moment::enter_frame, [&one] { one.x += 1; });
    }
    for (auto _ : state) events::call_each_frame();
}

BENCHMARK(ease_plain_numbers)->Unit(benchmark::kMicrosecond);
BENCHMARK(move_transitions)->Unit(benchmark::kMicrosecond);
BENCHMARK(wait_for_timers)->Unit(benchmark::kMicrosecond);
BENCHMARK(call_plain_functions)->Unit(benchmark::kMicrosecond);
BENCHMARK(call_listeners)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
