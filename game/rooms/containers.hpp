// The two ways in which items hold others. A container takes what fits through its opening and lets it come to rest in
// its `insert_bounds`; a seat takes one hero. Installed by name like any behaviour, or by the flags of the item tables.
#pragma once

class hero_item;
class room_item;

void add_container_functions(room_item& box);
void add_char_container_functions(room_item& seat);
bool is_closed(const room_item& box);  // a lid, its own or one around it, keeps things out

// In a tub or behind a table, once his size has changed: a small one stands higher, where he can be seen.
void stand_in_sight(hero_item& hero);
