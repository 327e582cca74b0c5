// What heroes eat or drink out of: bags, cans, glasses. One comes to the mouth and turns over, its contents fly in, and
// when the hero has done it falls from there. Meanwhile nobody can touch either of them.
#pragma once

#include <functional>

#include "engine/display/display_object.hpp"

class hero_item;
class room_item;

namespace at_mouth {

engine::point of(const hero_item& hero);  // in content coordinates

// Where a vessel meets the mouth: a point of one of its parts.
struct opening {
    const engine::display_object& part;
    engine::point at = {};
};

// The vessel moves to his mouth and stays there, both paws at its part `turning`, which tilts by `angle`; then `then` runs.
void bring(room_item& vessel, hero_item& hero, engine::display_object& turning, const opening& lip, float angle,
           std::function<void()> then);

// Fifteen drops, one after the other; `from` answers where each begins, in content coordinates.
void pour(const room_item& vessel, hero_item& hero, engine::colour colour,
          std::function<engine::point(int drop)> from, std::function<void()> swallowed);

// Its origin is let go at `at`, in content coordinates.
void let_fall(room_item& vessel, hero_item& hero, engine::point at);

}  // namespace at_mouth
