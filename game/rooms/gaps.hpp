// A finger means what it sees: through the gaps of furniture who stands behind it, and a bag's belly rather than what is
// in the bag.
#pragma once

#include "engine/geometry.hpp"

class room_item;

// Whether something that can be carried is seen there through a gap of the thing; in content coordinates.
bool is_seen_through(room_item& thing, engine::point at);

// Whether the front of what holds the thing hides it there, and a fingertip around.
bool is_behind_front(room_item& thing, engine::point at);
