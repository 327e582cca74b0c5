// A press belongs to what was on the screen when the finger came down: it doesn't count any more when something has come
// over that, another scene, a popup, a shop. A button acts once it has bounced; the press waits in a timer of its own,
// whatever else moves the button meanwhile.
#pragma once

#include <functional>

#include "engine/display/display_object.hpp"

// Tells at the end whether the press counts. Until then another one of the same button does nothing.
void after_bounce(engine::display_object& button, double ms, std::function<void(bool counts)> end = {});
bool is_press_waiting(const engine::display_object& button);

void forget_presses();                   // for whoever comes over the screen
int times_covered();                     // the same as at "began": nothing has come over it since

// The player holds or has pressed something outside of this.
bool has_turned_away(const engine::display_object& from);
