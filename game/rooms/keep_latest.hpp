// Of what can be made without end, such as photos and harvests, a room keeps the latest few: one more turns the oldest
// to dust. The list of them stands in the room's file.
#pragma once

#include <cstddef>
#include <string_view>

class room_item;

bool keep_latest(room_item& made, std::string_view list, std::size_t most);  // true: one turned to dust
