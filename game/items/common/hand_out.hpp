// A new thing that the finger pulls out of something that has more of them: the running touch goes on with it.
#pragma once

#include "game/rooms/item_event.hpp"

struct item_placement;

// At a content point. The quicker one follows the other, the less each pays.
room_item* hand_out(room_item& dispenser, item_placement thing, engine::point at, const item_event& event);
