// Doors and lids: one look turns half-way, the other one takes over and settles with a small bounce. What turns, and on
// which edge, the table tells of the drawing's parts:
//     {"name": "closed", "properties": {"hinge": "left"}}
// "ajar" is how wide it looks half-way, as a part of its own width (0.5). What doesn't turn of the open look, such as the
// shelves of a fridge, is seen as long as anything moves.
#pragma once

#include <functional>
#include <string>
#include <vector>

class room_item;

struct door_looks {
    std::vector<std::string> opened{"opened"}, closed{"closed"};  // the parts seen then
};

void turn_door(room_item& item, const door_looks& looks, bool open, bool at_once);

struct door_manner {
    std::string open_sound, close_sound;
    door_looks looks = {};
    std::function<bool(bool on, bool silent)> refuses = {};   // stays as it is
    std::function<void(bool on, bool silent)> also = {};      // what goes with it
};

// Gives the item its `open`. A tap opens and shuts it.
void add_door(room_item& item, door_manner manner);
