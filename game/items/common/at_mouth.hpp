// What heroes eat or drink out of: bags, cans, glasses. One comes to the mouth and turns over, its contents fly in, and
// when the hero has done it falls from there. Meanwhile nobody can touch either of them.
#pragma once

#include <functional>

#include "engine/display/display_object.hpp"

class hero_item;
class room_item;

namespace at_mouth {

engine::point of(const hero_item& hero);       // in his coordinates

// The vessel moves to `place`, from the hero's feet, and its part `turning` by `angle` towards him; then `then` runs.
void bring(room_item& vessel, hero_item& hero, engine::display_object& turning, engine::point place, float angle,
           std::function<void()> then);

// Fifteen drops, one after the other; `from` answers where each begins, in the hero's coordinates.
void pour(const room_item& vessel, hero_item& hero, engine::colour colour,
          std::function<engine::point(int drop)> from, std::function<void()> swallowed);

// Its origin is let go at `at`, in content coordinates.
void let_fall(room_item& vessel, hero_item& hero, engine::point at);

}  // namespace at_mouth
