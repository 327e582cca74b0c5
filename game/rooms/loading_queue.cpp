/*
 * Runs queued steps one at a time: `next` takes the front step and starts a timer, the timer calls
 * `run`, and `run` calls `next` again unless the step does so itself. Either `done` or `failed`
 * ends the chain.
 */
#include "game/rooms/loading_queue.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/events.hpp"
#include "engine/guard.hpp"
#include "game/rooms/room_log.hpp"

namespace {
void tell(double time, float progress) {
    engine::events::dispatch({"loading_progress", {{"time", time}, {"progress", progress}}});
}
}  // namespace

void loading_queue::next(double delay, float progress) {
    if (steps.empty()) {
        if (!done) return;
        // `done` is emptied before it is called, so that a further `next` can't call it twice.
        tell(100, progress_ = 1);
        return std::exchange(done, {})();
    }
    step step = std::move(steps.front());
    steps.pop_front();
    progress_ = std::clamp(progress_ + progress, 0.0f, 1.0f);
    tell(delay, progress_);
    delay_.cancel();
    delay_ = engine::start_timer(*this, delay, [this, step = std::move(step)] { run(step); });
}

void loading_queue::add_progress(float part) { tell(0, progress_ = std::clamp(progress_ + part, 0.0f, 1.0f)); }

void loading_queue::stop() {
    delay_.cancel();
    steps.clear();
    done = failed = {};
}

// A slow step is followed by a longer pause: 50 to 200 ms.
void loading_queue::run(const step& step) {
    log_room(step.info);
    const double began = engine::clock::steady_ms();
    if (!engine::guarded(step.info.c_str(), step.work)) {
        // Copied first, because `stop` clears both callbacks.
        const auto tell = failed;
        stop();
        return tell ? tell() : void();
    }
    // Work of 400 ms gives a pause of 90 ms; from 1500 ms on it is 200.
    if (!step.waits) next(std::clamp(50 + 0.1 * (engine::clock::steady_ms() - began), 50.0, 200.0), step.progress);
}
