// A small child's finger is wider than many a button. What is narrower than it also answers beside its picture, but only
// where nothing else takes the touch, so that no neighbour loses one.
#pragma once

#include "engine/touch.hpp"

class room_object;

engine::box finger_reach(const engine::display_object& part);  // where it answers, in content coordinates
bool touch_beside(const room_object& room, const engine::touch_event& event);  // false: there is nothing small
