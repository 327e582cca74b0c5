/*
 * Device reports are queued by `finger` and handled by `deliver`, which puts down, moves or lifts
 * the fingers in `down`. Each of these steps builds an event and sends it through `dispatch`: to
 * the focus holder if there is one, else down the list from `touch_order` until a handler takes
 * it. Handlers run in the middle of this and may call back into `set_focus` or `hand_on`, so the
 * code works on copies of fingers and handlers and changes `down` before it calls out.
 */
#include "engine/touch.hpp"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>
#include <vector>

#include "engine/clock.hpp"
#include "engine/display/display_object.hpp"
#include "engine/guard.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "engine/step.hpp"
#include "engine/system_layer.hpp"
#include "engine/tap_run.hpp"
#include "engine/touch_order.hpp"

namespace engine::touch {

namespace {
struct report {
    touch_phase phase;
    int finger;
    point at;
};

struct finger_on_stage {
    int finger;    // as the device counts
    int reported;  // as the game sees it: 1, unless several fingers count
    point at, start;
    double heard = clock::game_ms();  // of it last; one that only trembles and carries nothing rests
    point heard_at = at;
    bool outdated = false;
    point gripped = {};  // where its holder was then
};

// One that is quiet for so long makes way for the next: its end was never reported, or a hand lies on the screen. One
// that carries something may be holding it still.
constexpr double forgotten = 3000, carries_and_forgotten = 15000;  // ms

std::vector<report> reports;
std::vector<finger_on_stage> down;
bool several = false;
constexpr double never = -1e9;
double last_touched = 0, last_outdated = never;  // game time, ms

// Allocated once and never destroyed, so the references in it outlive the other statics at exit.
std::map<int, ref<display_object>>& holders() {
    static auto& by_finger = *new std::map<int, ref<display_object>>;
    return by_finger;
}

ref<display_object>& cover() {
    static auto& object = *new ref<display_object>;
    return object;
}

std::function<void(display_object*)>& focus_listener() {
    static std::function<void(display_object*)> function;
    return function;
}

// An error in a handler counts as taken, so that the objects below don't act on a touch that wasn't theirs.
bool offer(display_object& to, touch_event e) {
    // `e` is this call's own copy, so setting the target doesn't touch the caller's event. The
    // handler is copied too, because it may replace `to.touch` or destroy its object while it
    // runs.
    e.target = &to;
    bool taken = true;
    guarded("touch", [&, handler = to.touch] { taken = handler(e); });
    return taken;
}

// Of the groups around it the outermost is asked first.
display_object* caught_before(const display_object& part, group* around, touch_event e) {
    // The recursion climbs to the top before any group is asked. `caught` starts as false, so an
    // error in `catches` lets the touch go on, unlike one in `offer`.
    if (!around) return nullptr;
    if (display_object* outer = caught_before(part, around->parent(), e)) return outer;
    e.target = around;
    bool caught = false;
    guarded("touch", [&, catches = around->catches] { caught = catches(e, part); });
    return caught ? around : nullptr;
}

// A holder without a handler of its own is a part of something that has one.
ref<display_object> give_to_holder(display_object& holder, const touch_event& e) {
    // Climbs to the nearest object with a handler. That one counts as the taker even if it
    // declines: a held touch doesn't fall through.
    for (ref<display_object> next = holder; next; next = next->parent()) {
        if (next->touch) return offer(*next, e), next;
    }
    return {};
}

// Answers who has taken it.
ref<display_object> dispatch(touch_phase phase, const finger_on_stage& from) {
    const touch_event e{phase, from.reported, from.at.x, from.at.y, from.start.x, from.start.y, clock::game_ms()};
    group* system = shown_system_layer();
    display_object* holder = focus(from.reported);
    // While a system layer is shown, a holder outside it is passed over and the search below stays
    // inside the layer.
    if (holder && (!system || holder->is_inside(*system))) return give_to_holder(*holder, e);

    for (auto& next : touch_order(from.at, system ? *system : stage())) {
        // A handler that declined may have destroyed objects further down the list.
        if (!next) continue;
        if (phase == touch_phase::began)
            if (display_object* caught = caught_before(*next, next->parent(), e)) return caught;
        if (offer(*next, e)) return next;
    }
    return stage();
}

// The finger leaves `down` before its last event goes out. A handler of "ended" therefore can't
// give it a new focus, and `hand_on` can tell that it is gone. The focus is cleared last, since
// `dispatch` still needs the holder.
void lift(int finger, touch_phase phase, std::optional<point> at = {}) {
    const auto found = std::ranges::find(down, finger, &finger_on_stage::finger);
    if (found == down.end()) return;
    finger_on_stage lifted = *found;
    down.erase(found);
    if (at) lifted.at = *at;
    tap_run::lift(lifted.at);
    dispatch(lifted.outdated ? touch_phase::cancelled : phase, lifted);
    if (holders()[lifted.reported]) set_focus(nullptr, lifted.reported);
}

// What it holds has come along, and isn't the ground itself.
bool carries(const finger_on_stage& finger) {
    const display_object* held = focus(finger.reported);
    if (!held || held->content_bounds().width() >= screen::play_area().width()) return false;
    // Compares where the holder's origin is now with where it was when it got the focus.
    const point now = held->to_content({});
    return std::hypot(now.x - finger.gripped.x, now.y - finger.gripped.y) > tap_rolls;
}

void put_down(int finger, point at) {
    lift(finger, touch_phase::cancelled);  // its end was never reported
    // With one finger counting, a second is ignored while the first is still fresh: its later
    // moves and end find no entry in `down` and are dropped. If the first has been quiet for 3000
    // ms, or 15000 when carrying, it is cancelled and the new one takes over as finger 1.
    if (!several && !down.empty()) {
        const finger_on_stage& first = down.back();
        if (clock::game_ms() - first.heard < (carries(first) ? carries_and_forgotten : forgotten)) return;
        lift(first.finger, touch_phase::cancelled);
    }
    down.push_back({finger, several ? finger : 1, at, at});
    tap_run::put_down(at);
    // Passes a copy, as a handler that lifts fingers would leave a reference into `down` dangling.
    tap_run::taken_by(dispatch(touch_phase::began, finger_on_stage(down.back())));
}

void move(int finger, point at) {
    const auto found = std::ranges::find(down, finger, &finger_on_stage::finger);
    if (found == down.end()) return;
    // Measured from `heard_at`, not from the last place, so a slow drift adds up until it counts
    // as a sign of life.
    const bool trembles = std::hypot(at.x - found->heard_at.x, at.y - found->heard_at.y) <= tap_rolls;
    if (!trembles || carries(*found)) found->heard = clock::game_ms(), found->heard_at = at;
    if (std::exchange(found->at, at) == at) return;
    dispatch(touch_phase::moved, finger_on_stage(*found));
}

void lift_all() {
    reports.clear();
    while (!down.empty()) lift(down.back().finger, touch_phase::cancelled);
}
}  // namespace

void set_focus(display_object* object, int finger) {
    const auto holding = std::ranges::find(down, finger, &finger_on_stage::reported);
    // Without a finger on the stage there is nothing to hold, so the call is dropped and the
    // listener isn't told. Null passes.
    if (object && holding == down.end()) return;
    if (object && object != holders()[finger]) holding->gripped = object->to_content({});
    holders()[finger] = object;
    if (focus_listener()) focus_listener()(object);
}

display_object* focus(int finger) { return cover() ? cover().get() : holders()[finger].get(); }

void give_all_to(display_object* object) {
    // Runs before the cover is set, so the old receivers get their "cancelled".
    lift_all();
    cover() = object;
    if (focus_listener()) focus_listener()(object);
}

void set_focus_listener(std::function<void(display_object*)> listener) { focus_listener() = std::move(listener); }

void set_several_fingers(bool on) { several = on; }

void hand_on(const touch_event& running, display_object& to) {
    // For a finger already lifted this does nothing; the receiver then gets "began" and "ended"
    // right here. Otherwise the start moves to the present place, so later events measure their
    // way from the handover.
    set_focus(&to, running.finger);
    const auto found = std::ranges::find(down, running.finger, &finger_on_stage::reported);
    const bool is_lifted = found == down.end();
    if (!is_lifted) found->start = {running.x, running.y};

    touch_event fresh = running;
    fresh.phase = touch_phase::began;
    fresh.x_start = running.x, fresh.y_start = running.y;
    fresh.time = clock::game_ms();
    fresh.real_target = running.target;
    const ref<display_object> receiver(to);
    give_to_holder(to, fresh);
    if (!is_lifted || !receiver) return;
    fresh.phase = touch_phase::ended;
    give_to_holder(to, fresh);
}

void finger(touch_phase phase, int finger, float x, float y) {
    if (phase == touch_phase::moved) {
        // Looks at this finger's latest report: began, moved to 10, moved to 20 becomes began,
        // moved to 20. A move after a new "began" stays separate, so the order of phases is kept.
        const auto last = std::ranges::find(reports.rbegin(), reports.rend(), finger, &report::finger);
        if (last != reports.rend() && last->phase == touch_phase::moved) return void(last->at = {x, y});
    }
    reports.push_back({phase, finger, {x, y}});
}

double untouched_ms() { return clock::game_ms() - last_touched; }

void cancel_all() {
    lift_all();
    tap_run::end();
    last_outdated = never;
}

double outdated_ms() { return clock::game_ms() - last_outdated; }

void outdate() {
    last_outdated = clock::game_ms();
    for (finger_on_stage& each : down) each.outdated = true;
}

void deliver() {
    if (!reports.empty() || !down.empty()) last_touched = clock::game_ms();
    // Takes the queue away first, so what handlers report meanwhile waits for the next delivery.
    for (const report& next : std::exchange(reports, {})) {
        switch (next.phase) {
            case touch_phase::began: put_down(next.finger, next.at); break;
            case touch_phase::moved: move(next.finger, next.at); break;
            default: lift(next.finger, next.phase, next.at);
        }
    }
}

}  // namespace engine::touch
