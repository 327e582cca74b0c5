// A number of a room's layout that may depend on the screen: 12, or {"width": 0.5, "add": -352}, parts of its visible
// width and height and of what notches take from its sides.
#pragma once

#include "engine/events.hpp"

float screen_number(const engine::json& record, const char* key);  // 0 when it is absent
