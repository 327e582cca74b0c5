// The door of a fridge: a tap opens and shuts it, and it is found as it was left.
#pragma once

class room_item;

void add_fridge_door(room_item& fridge, bool open_at_first);
