// A touch as the thing sees it that it began on: it belongs to that thing, wherever the finger goes, until it is lifted.
// A handler asks `is_held` at every event, then what the finger does.
#pragma once

#include "engine/touch.hpp"

namespace engine {

bool is_held(const touch_event& e);        // takes it when it begins; false: it began elsewhere, was given up or handed on
bool is_lifted(const touch_event& e);      // also when it was cancelled
bool is_over(const touch_event& e);        // within the bounds of the thing
bool is_pressing(const touch_event& e);    // down on it
bool is_tap(const touch_event& e);         // lifted from it
void give_up(const touch_event& e);        // the rest of the touch does nothing

}  // namespace engine
