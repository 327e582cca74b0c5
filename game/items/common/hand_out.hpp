// A new thing that the finger pulls out of something that has more of them: the running touch goes on with it.
#pragma once

#include <functional>

#include "game/rooms/item_event.hpp"

struct item_placement;

// At a content point. The quicker one follows the other, the less each pays. `prepare` fills the hooks that it needs
// from the start: the finger may be gone already.
room_item* hand_out(room_item& dispenser, item_placement thing, engine::point at, const item_event& event,
                    const std::function<void(room_item& made)>& prepare = {});
