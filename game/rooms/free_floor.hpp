// What has come down where a button or another thing would hide it, or a hero where another stands already, finds the
// nearest free place beside that.
#pragma once

#include <functional>

#include "engine/geometry.hpp"
#include "game/rooms/item_hooks.hpp"

class room_object;

struct landed {
    landing place;
    engine::box at_rest;  // on the floor, in content coordinates
    engine::point from;   // its foot, when it was let go
    float held_at;        // how deep in the room that was
};

// `fall` tells where it would land if it were let go that much beside its place. A free place is where it lands
// without having to step aside.
landing free_floor(room_object& room, room_item& item, const landed& first,
                   const std::function<landed(engine::point way)>& fall);
