// What game/ui calls in game/rooms.
#pragma once

#include "game/frame/hook.hpp"

namespace services {

// The room on screen, as the scene switch and the heads-up display see it; without a room every hook is absent.
struct room_service {
    hook<void(bool)> move_room;      // false: ends the edge scrolling that a dragged item started
    hook<void()> save_state;         // writes the room's file when it has changed
    hook<void(bool)> open_inventory; // the hero shelf
};
inline room_service room;

}  // namespace services
