// Clothes, boxes and heroes that are rented for some hours or bought for good. On a thing that is rented already, the
// same popup counts down the time that is left.
#pragma once

#include "game/popups/popup.hpp"

namespace rentals {

bool clothes(popup& made);    // data: kind, icon
bool box(popup& made);        // data: title, icon
bool character(popup& made);  // data: character_id; nothing for heroes that can't be bought

}  // namespace rentals
