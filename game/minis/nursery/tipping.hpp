// Bottles that turn upside down in the hand and drip until they are let go.
#pragma once

#include "game/rooms/room_item.hpp"

namespace nursery {

struct tipping {
    const char *upright, *tipped;          // its parts
    const char* drops;                     // a preset
    engine::point spout;                   // from its origin, when it is tipped
};
void tip(room_item& bottle, const tipping& how, bool on);

}  // namespace nursery
