// Moves an item as a finger would: picked up at one point of the screen, let go at another. It then falls like any
// other thing, but nobody is paid for it.
#pragma once

#include <optional>

#include "engine/geometry.hpp"

class room_item;

void carry(room_item& item, engine::point from, engine::point to, bool removed = false,
           std::optional<float> ground = {});
