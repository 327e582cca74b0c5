// Who is there when a thing is let go: all that is below it or in its way, measured as it stands to the thing.
#pragma once

#include "game/rooms/dropped_item.hpp"

struct drop_candidate {
    room_item* object;
    float top;             // of all that follows
    engine::box obstacle;  // nothing stands behind this
    area snap;             // a release here is meant for it
};

// The highest first.
std::vector<drop_candidate> candidates_below(const dropped_item& dropped);

// What a hero takes into his hand lands in front of him, where the next visit finds it.
bool is_in_way(const room_item& object, const room_item& item);
