// A thing that was tapped shows where its game is: the button on it jumps. One whose scene isn't there stays hidden.
#pragma once

#include "game/rooms/room_item.hpp"
#include "game/ui/round_button.hpp"

inline void hint_at_button(const room_item& item) {
    if (auto* button = item.item<round_button>("button"); button && button->visible) button->bounce_hint();
}
