// A touch as the thing sees it that it began on: it belongs to that thing, wherever the finger goes, until it is lifted.
// A handler asks `is_held` at every event, then what the finger does.
#pragma once

#include "engine/touch.hpp"

namespace engine {

// A small child's finger rolls to any side while it taps. Only a stroke that goes further scrolls, pulls or paints; what can
// be picked up comes along sooner.
constexpr float tap_rolls = 10, lift_rolls = 6;  // points
float travel(const touch_event& e);        // from where it began: to the side, or up or down, whichever is more
bool is_stroke(const touch_event& e);
bool is_sideways(const touch_event& e);    // a stroke to the left or right, rather than up or down
bool is_lift(const touch_event& e);

bool is_held(const touch_event& e);        // takes it when it begins; false: it began elsewhere, was given up or handed on
bool is_lifted(const touch_event& e);      // also when it was cancelled
bool is_over(const touch_event& e);        // on the thing, or only rolled off it
bool is_pressing(const touch_event& e);    // down on it
bool is_tap(const touch_event& e);         // lifted from it
bool lets_scroll(const touch_event& e);    // it strokes along what scrolls around the thing, and is that one's from now on
void give_up(const touch_event& e);        // the rest of the touch does nothing

}  // namespace engine
