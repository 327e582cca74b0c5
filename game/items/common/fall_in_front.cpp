#include "game/items/common/fall_in_front.hpp"

#include "game/rooms/carry.hpp"
#include "game/rooms/room_item.hpp"

void fall_in_front(room_item& thing, const room_item& of, engine::point from) {
    constexpr float before = 4;            // points
    carry(thing, thing.to_content({}), from, false, of.to_content({}).y + before);
}
