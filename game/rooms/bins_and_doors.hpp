// What opens for something that is carried over it: bins for things, doors to other rooms for heroes.
#pragma once

class hero_item;
class room_item;
class room_object;

// Opens the bin under the item and shuts those that it has left; answers the bin that would take it.
room_item* check_bins(room_object& room, room_item& carried);

// Lights the doors while a hero is carried; `released` over one, he goes through it. `show` false: all go dark.
void show_char_drops(room_object& room, bool show, hero_item& hero, bool released = false);
