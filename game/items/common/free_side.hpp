// Where things lie in something small without hiding each other: one to each side, the third between them.
#pragma once

#include "engine/geometry.hpp"

class room_item;

// The middle of the thing in the box's coordinates, at most `side` from the box's own; where it was let go, `at` in content
// coordinates, comes first.
float free_side(const room_item& box, const room_item& thing, float side, engine::point at);
