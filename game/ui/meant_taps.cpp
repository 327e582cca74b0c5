/*
 * Judges a tap by the run it belongs to and by the time since something came over the screen. An
 * event without a target passes `was_there` and `is_meant`.
 */
#include "game/ui/meant_taps.hpp"

#include "engine/tap_run.hpp"
#include "engine/touch.hpp"
#include "game/ui/ui_effects.hpp"

static constexpr double seen = 800;      // ms after something has begun to come over the screen

bool was_there(const engine::touch_event& e) {
    return !e.target || (engine::touch::outdated_ms() >= seen && !engine::tap_run::began_before(*e.target));
}

// The run itself must have begun late enough: at 1000 ms, a run that has lasted 300 leaves 700,
// which is too few.
bool was_aimed_at(const engine::touch_event& e) {
    return was_there(e) && engine::touch::outdated_ms() - engine::tap_run::lasts_ms() >= seen;
}

bool is_meant(const engine::touch_event& e) {
    return !e.target || !engine::tap_run::began_before(*e.target) || engine::tap_run::was_tapped(*e.target);
}

void hop(engine::display_object& thing, float by) {
    ui_effects::bounce(thing, {.times = {std::begin(hop_times), std::end(hop_times)},
                               .scales = {1 - by, 1 + by, 1}, .name = "transition"});
}
