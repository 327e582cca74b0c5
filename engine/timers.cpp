/*
 * Keeps timers as shared records in one list; the handles that callers get point to the same
 * records. The loop calls timers::fire() in a step, which runs what is due in game time and then
 * clears away what has ended. A record is over as soon as it has no owner, which cancel() and the
 * last iteration bring about, but it stays in the list until fire() sweeps it.
 */
#include "engine/timers.hpp"

#include <algorithm>
#include <vector>

#include "engine/clock.hpp"
#include "engine/guard.hpp"
#include "engine/step.hpp"
#include "engine/timer_list.hpp"

namespace engine {

namespace {
// Sums of steps and delays differ by rounding; a microsecond early is on time.
constexpr double rounding = 0.001;
// More than `rounding`, so a timer set to 0 isn't due at the same game time.
constexpr double next_step = 2 * rounding;
}  // namespace

struct timer::record final : belonging {
    record(mortal& owner, double delay, std::function<void()> action, int iterations)
        : belonging(owner), due(clock::game_ms() + std::max(delay, next_step)), interval(delay),
          iterations(iterations), action(std::move(action)) {}

    bool over() const { return !owner(); }
    void end() { leave_owner(); }
    void owner_left() override {}

    void fire() {
        const double planned = due;
        // The last iteration ends the timer before its callback, which thus sees it as expired.
        if (iterations > 0 && --iterations == 0) end();
        // Planned before the callback too, so that remaining() within it tells of the next firing;
        // `moved` then keeps a time set there from being overwritten.
        plan_after(planned);
        moved = false;
        guarded("timer", action);
        if (!moved) plan_after(planned);  // with the interval that the callback may have set
    }

    // A repeating one keeps its beat; one that is late doesn't make up for it.
    void plan_after(double planned) {
        // With an interval of 100, a timer planned for 1000 and fired at 1016 is next due at 1100.
        // Fired at 1250, it is due at 1250.002, just once, and the beat goes on from there.
        due = std::max(planned + interval, clock::game_ms() + next_step);
        left = due - clock::game_ms();
    }

    void set_remaining(double ms) {
        due = clock::game_ms() + std::max(ms, next_step);
        // Kept here as well, so a paused timer goes on with the new time when resumed.
        left = due - clock::game_ms();
        moved = true;
    }

    double due, interval;
    double left = 0;      // until it fires next, while paused
    bool paused = false;
    bool moved = false;   // by `set_remaining`, in its own callback
    int iterations;
    std::function<void()> action;
};

namespace {
using timer_records = std::vector<std::shared_ptr<timer::record>>;
timer_records& all_timers() {
    static auto& timers = *new timer_records;
    return timers;
}
}  // namespace

timer start_timer(mortal& owner, double delay_ms, std::function<void()> action, int iterations) {
    timer made;
    // A dead owner gives a handle that has expired from the start.
    if (!owner.alive()) return made;
    made.record_ = std::make_shared<timer::record>(owner, delay_ms, std::move(action), std::max(iterations, 0));
    all_timers().push_back(made.record_);
    return made;
}

void timers::fire() {
    static auto& due = *new timer_records;
    const double now = clock::game_ms() + rounding;
    // Copied first, because callbacks may start timers and so change the list. The copy is static,
    // so fire() must not be called from within a callback.
    std::ranges::copy_if(all_timers(), std::back_inserter(due),
                         [&](auto& timer) { return !timer->over() && !timer->paused && timer->due <= now; });
    std::stable_sort(due.begin(), due.end(), [](auto& a, auto& b) { return a->due < b->due; });
    for (auto& timer : due) {  // one of them may cancel, pause or move the next
        if (!timer->over() && !timer->paused && timer->due <= now) timer->fire();
    }
    due.clear();

    static auto& ended = *new timer_records;
    std::ranges::copy_if(all_timers(), std::back_inserter(ended), [](auto& timer) { return timer->over(); });
    if (ended.empty()) return;
    std::erase_if(all_timers(), [](auto& timer) { return timer->over(); });
    for (auto& timer : ended) timer->action = {};  // a closure may hold the handle of its own timer
    ended.clear();
}

void timers::end_all() {
    for (auto& timer : all_timers()) timer->end();
}

std::vector<timers::figures> timers::running() {
    std::vector<figures> found;
    for (auto& timer : all_timers()) {
        if (timer->over() || timer->paused) continue;
        found.push_back({timer->interval, std::max(0.0, timer->due - clock::game_ms()), timer->iterations});
    }
    return found;
}

bool timer::expired() const { return !record_ || record_->over(); }
bool timer::paused() const { return !expired() && record_->paused; }
bool timer::running() const { return !expired() && !record_->paused; }

void timer::cancel() {
    if (record_) record_->end();
}

void timer::pause() {
    if (!running()) return;
    record_->left = record_->due - clock::game_ms();
    record_->paused = true;
}

void timer::resume() {
    if (!paused()) return;
    record_->paused = false;
    record_->set_remaining(record_->left);
}

double timer::remaining() const {
    if (expired()) return 0;
    return std::max(0.0, record_->paused ? record_->left : record_->due - clock::game_ms());
}

void timer::set_remaining(double ms) {
    if (!expired()) record_->set_remaining(ms);
}

void timer::set_interval(double ms) {
    // The firing already planned stays where it is; in the timer's own callback the new interval
    // counts at once.
    if (!expired()) record_->interval = ms;
}

}  // namespace engine
