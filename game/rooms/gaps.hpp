// Furniture is full of gaps, through which one sees who stands behind it: a finger there means him.
#pragma once

#include "engine/geometry.hpp"

class room_item;

// Whether something that can be carried is seen there through a gap of the thing; in content coordinates.
bool is_seen_through(room_item& thing, engine::point at);
