/*
 * Gives carry() the thing's own origin, the starting point and a foot 4 points below somebody's
 * origin: 300 becomes 304.
 */
#include "game/rooms/fall_in_front.hpp"

#include "game/rooms/carry.hpp"
#include "game/rooms/room_item.hpp"

float in_front_of(const room_item& somebody) {
    constexpr float before = 4;  // points
    return somebody.to_content({}).y + before;
}

void fall_in_front(room_item& thing, const room_item& of, engine::point from) {
    carry(thing, thing.to_content({}), from, false, in_front_of(of));
}
