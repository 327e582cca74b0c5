// A button acts once it has bounced. The press waits in a timer of its own, whatever else moves the button meanwhile, and
// it doesn't count any more when something has come over the screen: another scene, a popup, a shop.
#pragma once

#include <functional>

#include "engine/display/display_object.hpp"

// Tells at the end whether the press counts. Until then another one of the same button does nothing.
void after_bounce(engine::mortal& button, double ms, std::function<void(bool counts)> end = {});
bool is_press_waiting(const engine::mortal& button);
void forget_presses();                   // for whoever comes over the screen

// The player holds or has pressed something else, perhaps the way out: his coins aren't taken unasked.
bool has_turned_away(const engine::display_object& from);
