// The two ways in which items hold others. A container takes what fits through its opening and lets it come to rest in
// its `insert_bounds`; a seat takes one hero. Installed by name like any behaviour, or by the flags of the item tables.
#pragma once

#include <optional>

class room_item;
struct insert_place;

void add_container_functions(room_item& box);
void add_char_container_functions(room_item& seat);
bool is_closed(const room_item& box);  // a lid, its own or one around it, keeps things out

// How a thing is turned in there; absent: as it is held. `wishes` are the answer of the container's on_insert.
std::optional<float> angle_in(const room_item& box, const room_item& item, const insert_place& wishes);
