// Balls: they come to rest in five hops, each lower than the one before, and lie as they have rolled.
#pragma once

#include <string_view>

class room_item;

// `picture` is the part that rolls; its angle is the item's saved "rotation".
void add_ball(room_item& ball, std::string_view picture);
