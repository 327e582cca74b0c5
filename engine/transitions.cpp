/*
 * Each record keeps the moving numbers and the callbacks of one transition, and computes its
 * progress from the game clock minus `begin`. `start_transition` lists it, `transitions::advance`
 * steps the listed ones, and handles share it to pause, cancel or push it ahead. It is over as
 * soon as it has left its owner, whether by completion, by cancelling or by the target's death.
 * Callbacks can do any of these, so `over` is checked again after each call out.
 */
#include "engine/transitions.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/guard.hpp"
#include "engine/step.hpp"

namespace engine {

namespace {
constexpr double tolerance = 0.001;  // ms and points; sums differ from the planned end by less
}

struct transition::record final : belonging, std::enable_shared_from_this<record> {
    struct track {
        float* value;
        float end;       // the change, when relative and not started
        easing shape;
        float start = 0;
    };

    record(mortal& target, transition_params given)
        : belonging(target), params(std::move(given)), begin(clock::game_ms() + params.delay) {}

    bool over() const { return !owner(); }
    void owner_left() override {}

    void end() { leave_owner(); }

    void cancel() {
        if (over()) return;
        // Ends before the callback, so a second `cancel` from inside it does nothing.
        end();
        call("onCancel", params.on_cancel);
    }

    void advance(double ms) {
        if (over() || paused) return;
        // A callback may drop the last handle to this record; `self` keeps it until `step`
        // returns.
        const auto self = shared_from_this();
        // An earlier start is the same as more time passed, so this uses up a remaining delay as
        // well.
        begin -= ms;
        step();
    }

    void start() {
        started = true;
        for (track& t : tracks) {
            // From here on `end` is absolute: a value of 40 with a relative end of 10 goes from 40
            // to 50. Repeats go again from the same start, so a relative change doesn't pile up.
            t.start = *t.value;
            if (params.relative) t.end += t.start;
        }
        call("onStart", params.on_start);
    }

    // Moves everything to where it is `ms` after the start of this iteration.
    void move(double ms) {
        const auto t = static_cast<float>(ms), d = static_cast<float>(params.time);
        guarded("easing", [&] {
            for (track& next : tracks) {
                // The easing gets time, duration, start and change. At the end a rounding error is
                // snapped to the exact end value, but an easing that finishes elsewhere, such as
                // back at its start, keeps its own result.
                const float value = next.shape(t, d, next.start, next.end - next.start);
                if (over()) return;  // an easing can have side effects
                *next.value = t == d && std::abs(value - next.end) < tolerance ? next.end : value;
            }
        });
        if (!over()) call("onStep", params.on_step);
    }

    void step() {
        const double elapsed = clock::game_ms() - begin;
        if (elapsed < -tolerance) return;
        if (!started) start();
        if (over()) return;
        // Less than a thousandth of a millisecond before the start or the end counts as there; a
        // slightly negative time is lifted to 0.
        if (elapsed < params.time - tolerance) return move(std::max(elapsed, 0.0));

        move(params.time);
        if (over()) return;
        if (params.iterations != 1) {
            // 3 counts down to 2 and 1, which gives two repeats and then the completion; 0 stays 0
            // and never completes.
            params.iterations = std::max(params.iterations - 1, 0);
            // Adds the duration instead of taking the present time, so the surplus carries over:
            // 516 ms into an iteration of 500, the next one is already 16 ms old. One step
            // finishes at most one iteration, however far it was pushed ahead.
            begin += params.time;
            return call("onRepeat", params.on_repeat);
        }
        end();
        call("onComplete", params.on_complete);
    }

    static void call(const char* name, const std::function<void()>& callback) {
        if (callback) guarded(name, callback);
    }

    transition_params params;
    std::vector<track> tracks;
    double begin;        // game time of this iteration's start
    double paused_at = 0;
    bool paused = false, started = false;
};

namespace {
using transition_records = std::vector<std::shared_ptr<transition::record>>;
transition_records& all_transitions() {
    static auto& transitions = *new transition_records;
    return transitions;
}

void add_fields(display_object& target, const transition_params& params, std::vector<moving_number>& numbers) {
    const auto add = [&](float& value, std::optional<float> end) {
        if (end) numbers.push_back({&value, *end});
    };
    add(target.x, params.x);
    add(target.y, params.y);
    add(target.rotation, params.rotation);
    add(target.alpha, params.alpha);
    add(target.x_scale, params.x_scale);
    add(target.y_scale, params.y_scale);
    // Width and height move on pictures; for other display objects they are ignored.
    if (auto* sized = dynamic_cast<picture*>(&target)) {
        add(sized->w, params.width);
        add(sized->h, params.height);
    }
}
}  // namespace

transition start_transition(mortal& target, transition_params params) {
    transition made;
    if (!target.alive()) return made;
    // Runs the old one's `on_cancel` right here, before the new record exists.
    if (!params.name.empty()) cancel_transitions(target, params.name);
    // The numbers are taken out, and the fields read, before `params` is moved into the record.
    auto numbers = std::move(params.numbers);
    if (auto* object = dynamic_cast<display_object*>(&target)) add_fields(*object, params, numbers);

    made.record_ = std::make_shared<transition::record>(target, std::move(params));
    for (auto& number : numbers) {
        const easing& shape = number.shape ? number.shape : made.record_->params.shape;
        made.record_->tracks.push_back({number.value, number.end, shape});
    }
    all_transitions().push_back(made.record_);
    return made;
}

// Listed first: what they end with may start others.
static transition_records running_on(const mortal& target, std::string_view name = {}) {
    transition_records running;
    for (belonging* next = target.belongings(); next; next = next->next()) {
        auto* record = dynamic_cast<transition::record*>(next);
        if (record && (name.empty() || record->params.name == name)) running.push_back(record->shared_from_this());
    }
    return running;
}

void cancel_transitions(mortal& target, std::string_view name) {
    for (auto& record : running_on(target, name)) record->cancel();
}

void advance_transitions(mortal& target, double ms) {
    for (auto& record : running_on(target)) record->advance(ms);
}

void transitions::advance() {
    // The count is fixed beforehand, so transitions started by callbacks wait for the next step.
    // Access is by index because starting one can reallocate the list.
    for (std::size_t i = 0, present = all_transitions().size(); i < present; ++i) {
        transition::record& record = *all_transitions()[i];
        if (!record.over() && !record.paused) record.step();
    }
    static auto& ended = *new transition_records;
    std::ranges::copy_if(all_transitions(), std::back_inserter(ended), [](auto& record) { return record->over(); });
    if (ended.empty()) return;
    // Ended records leave the list before their closures are dropped, so nothing that a closure's
    // destruction sets off meets the list half erased.
    std::erase_if(all_transitions(), [](auto& record) { return record->over(); });
    for (auto& record : ended) record->params = {}, record->tracks.clear();  // a closure may hold its own transition
    ended.clear();
}

void transitions::end_all() {
    // Silent: no `on_cancel` runs, and the records stay listed until the next `advance` sweeps
    // them out.
    for (auto& record : all_transitions()) record->end();
}

void transition::cancel() {
    // The copy keeps the record when its callback overwrites this very handle.
    if (const auto record = record_) record->cancel();
}

bool transition::ended() const { return !record_ || record_->over(); }
bool transition::paused() const { return !ended() && record_->paused; }
bool transition::running() const { return !ended() && !record_->paused; }

void transition::pause() {
    if (!running()) return;
    record_->paused = true;
    record_->paused_at = clock::game_ms();
}

void transition::resume() {
    if (!paused()) return;
    record_->paused = false;
    // Shifts the start by the length of the pause: begun at 1000, paused at 1200 and resumed at
    // 1700, it begins at 1500 and is still 200 ms in.
    record_->begin += clock::game_ms() - record_->paused_at;
}

double transition::time() const { return record_ ? record_->params.time : 0; }

std::optional<float> transition::end_of(const float& value) const {
    if (ended()) return {};
    for (auto& track : record_->tracks) {
        // Found by address, not by value. Before the start a relative end is still a change, so it
        // is added to the present value.
        if (track.value == &value) return record_->params.relative && !record_->started ? value + track.end : track.end;
    }
    return {};
}

void transition::advance(double ms) {
    if (record_) record_->advance(ms);
}

}  // namespace engine
