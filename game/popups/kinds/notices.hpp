// Notices of things that are locked, missing or full: the thing stands large over a slowly turning shine.
#pragma once

#include "game/popups/popup.hpp"

namespace notices {

// data: icon, its place and scale, and lock_x, lock_y. Without an icon there is nothing to buy either.
bool shining(popup& made);
bool locked(popup& made);   // with a lock on it
bool missing(popup& made);
bool gift(popup& made);     // data: icon {name, gift_type, dir}

bool out_of_coins(popup& made);  // shows the way to the shop, if that sells any

}  // namespace notices
