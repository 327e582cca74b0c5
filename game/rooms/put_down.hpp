// What a hero or a mini holds is hidden, and a picture of it lies in the hand. Whoever lets go gives it back to the
// room: from where that picture was seen last, as large and as turned, it goes the way of every drop.
#pragma once

#include <optional>
#include <vector>

#include "engine/geometry.hpp"

class room_item;

// Who takes a thing that still falls calls this first: then it lies there without a sound, should he leave without it.
// False: it fell no more, or into a container.
bool end_fall(room_item& item);

// Back into the room and down from a content point.
void put_down(room_item& item, engine::point at, bool no_reorder = false);

struct grasp {
    engine::point hand;                    // where it was held, if the picture isn't known
    std::vector<engine::point> picture;    // its corners: upper left, lower left, lower right, upper right
    float lowest;                          // the holder's feet: it isn't let go below them
};
void put_down(room_item& item, const grasp& from, bool no_reorder = false);  // all in content coordinates
