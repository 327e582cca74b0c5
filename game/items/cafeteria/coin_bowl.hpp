// Tokens for the vending machine, as many as one likes.
#pragma once

class room_item;

namespace cafeteria {

void hint_at_coins(room_item& bowl);       // the topmost one hops

}  // namespace cafeteria
