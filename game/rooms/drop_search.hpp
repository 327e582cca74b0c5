// Where a released item comes down. It falls into the first thing below that takes it; what would end behind furniture
// stands in front of it; the rest lands on the floor, between the walls.
#pragma once

#include "game/rooms/item_hooks.hpp"

class hero_item;
class room_object;

struct drop_options {
    bool check_only = false;                  // nothing moves
    bool no_anim = false;
    bool snap_to_nearest_possible = false;    // beside an obstacle instead of in front of it
    bool also_check_top = false;              // with it: the item's top counts, not its foot
    bool no_debug_draw = false;
    bool may_be_hidden = false;               // by a button or another thing: nobody has to take it from there
    bool nobody_takes = false;                // it falls past what would
    engine::point beside = {};                // as if it were let go that much beside where it is
    std::optional<float> ground = {};         // as if its foot were so low, in content coordinates
};

landing calc_drop_point(room_object& room, room_item& item, const drop_options& options = {});

// Who takes it if it is let go now; null: nobody.
room_item* would_take(room_object& room, room_item& item);

// Whether it is held right over half a sandwich before him: not for him, then.
bool is_laid_before(hero_item& hero, room_item& item);

// Whether something of that size put down there would stay there; x, y in room coordinates.
bool check_is_floor(room_object& room, float x, float y, float width = 1, float height = 1, float anchor_y = 0.5f);
