// Where something new appears in a room, what lies there makes room: each thing moves to the nearest free place of the
// floor, where it is seen and can be taken. It isn't let go, so that nobody takes it on the way.
#pragma once

#include <vector>

#include "engine/geometry.hpp"

class room_item;

// None of them ends before or behind what is kept free, in content coordinates.
void move_aside(const std::vector<room_item*>& things, const std::vector<engine::box>& kept_free);

// Whether it would stay so far beside its place if it were let go there.
bool would_stay(room_item& thing, engine::point beside);
