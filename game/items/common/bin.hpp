// Bins: what is dropped into one falls to its bottom and is gone for good.
#pragma once

namespace engine {
class group;
}
class room_item;

void add_bin_functions(room_item& bin);    // with a lid that opens for what is held over it, and for a tap

// How a bin swallows; the wardrobe's basket does it in its own way.
struct bin_manner {
    const char* sound;
    bool when_taken;                       // else when the fall to the bottom begins
    double fall;                           // ms
    bool bounces;
};
void add_swallowing(room_item& bin, const bin_manner& manner);

// For what swallows in a way of its own: the item leaves the room and its state, and moves into a layer of the bin …
void take_for_good(room_item& bin, room_item& item, engine::group& into);
void hold_in_bin(room_item& bin, room_item& item, engine::group& into);  // or only for the moment
// … where it ends. A bin that was opened for it shuts.
void end_in_bin(room_item& bin, room_item& item);
