// What opens for something that is carried over it: bins for things, doors to other rooms for heroes.
#pragma once

#include "engine/geometry.hpp"

class hero_item;
class room_item;
class room_object;

// Opens the bin under the item and shuts those that it has left; answers the bin that would take it. What a hero before
// the bin would take from the finger is meant for him.
room_item* check_bins(room_object& room, room_item& carried, engine::point finger);
void shut_bins(room_object& room);         // a little later, after something was let go, wherever it went
void shut_bin(room_item& bin);             // at once: what it was opened for is at its bottom

// Lights the doors while a hero is carried; `released` over one, he goes through it. `show` false: all go dark.
void show_char_drops(room_object& room, bool show, hero_item& hero, bool released = false);
