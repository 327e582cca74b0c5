/*
 * Keeps the game clock, the steady clock, the calendar and the random source. The clocks share one
 * state, which start() resets. While live, the steady clock follows the machine's uptime;
 * otherwise it moves only through step() and pass(), and a calendar with a set beginning moves
 * with it.
 */
#include "engine/clock.hpp"

#include <cmath>

#include "engine/step.hpp"

namespace engine {

namespace {
double system_ms(clockid_t which) {
    timespec time{};
    clock_gettime(which, &time);
    return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
}

// It goes on while the machine sleeps, and nobody sets it.
double uptime_ms() { return system_ms(CLOCK_BOOTTIME); }

struct {
    std::uint64_t steps = 0;
    bool live = false;
    double passed = 0;                             // ms of the stepped clocks without steps
    double launch = uptime_ms();
    std::optional<std::int64_t> calendar = 0;      // at launch; none: the system's
    double untold = 0;                             // ms by which the live clocks are late
} now;
}  // namespace

namespace clock {

// Multiplying before dividing keeps whole seconds exact: 60 steps give 1000 ms.
double game_ms() { return static_cast<double>(now.steps) * 1000 / 60; }

double steady_ms() {
    if (!now.live) return game_ms() + now.passed;
    return uptime_ms() - now.launch - now.untold;
}

std::int64_t calendar() {
    if (!now.calendar) return std::time(nullptr) - static_cast<std::int64_t>(now.untold / 1000);
    // The small addition saves a second that rounding left just short of whole. 90 steps give 1500
    // ms, which counts as one second.
    return *now.calendar + static_cast<std::int64_t>(std::floor(steady_ms() / 1000 + 1e-6));
}

std::tm local_time(std::int64_t seconds) {
    const std::time_t time = seconds;
    std::tm fields{};
    localtime_r(&time, &fields);
    return fields;
}

void start(bool live, std::optional<std::int64_t> calendar) {
    // Stepped clocks need a fixed beginning, or the date would follow the system instead of the
    // steps.
    if (!live && !calendar) calendar = std::time(nullptr);
    now = {0, live, 0, uptime_ms(), calendar};
}

void step() { ++now.steps; }
void pass(double ms) { now.passed += ms; }
double slept_ms() { return uptime_ms() - system_ms(CLOCK_MONOTONIC); }
// Replaces the former delay, while pass() adds to what has passed.
void hold_back(double ms) { now.untold = ms; }

}  // namespace clock

std::mt19937& random_source() {
    static std::mt19937 source;
    return source;
}

int random_int(int low, int high) {
    // The distribution requires low <= high; otherwise low is the answer and the source isn't
    // advanced.
    return low >= high ? low : std::uniform_int_distribution<int>(low, high)(random_source());
}

float random_float(float low, float high) {
    return low + (high - low) * static_cast<float>(random_source()() / 4294967296.0);
}

}  // namespace engine
