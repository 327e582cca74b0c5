// A press belongs to what was on the screen when the finger came down: it doesn't count any more when something has come
// over that, another scene, a popup, a shop. A button acts once it has bounced; the press waits in a timer of its own,
// whatever else moves the button meanwhile.
#pragma once

#include <functional>

#include "engine/display/display_object.hpp"

// Small children tap on and on at one place, faster than they see what appears there. What does something with a tap asks
// whether it counts, and hops when it doesn't, so that it is seen:
// - `was_there`: what he would regret, such as coins or a video spent, a drawing thrown away, another language, takes no
//   tap of a run that began before it could be seen; and a run pays only once (payment.hpp);
// - `is_meant`: whatever else leads on follows the second tap of the run;
// - `looked_at`: what he has won lies there for that long before a tap leads on.
// Play asks nothing.
bool was_there(const engine::touch_event& e);
bool is_meant(const engine::touch_event& e);
void hop(engine::display_object& thing, float by = 0.1f);
constexpr double looked_at = 1500;       // ms that what was won lies there first

// Tells at the end whether the press counts. Until then another one of the same button does nothing.
void after_bounce(engine::display_object& button, double ms, std::function<void(bool counts)> end = {});
bool is_press_waiting(const engine::display_object& button);

void forget_presses();                   // for whoever comes over the screen
int times_covered();                     // the same as at "began": nothing has come over it since

// The player holds or has pressed something outside of this.
bool has_turned_away(const engine::display_object& from);
