// What lies on a room's floor can be taken again where neither a button of the display nor another thing hides it.
// All in content coordinates.
#pragma once

#include <optional>

#include "engine/geometry.hpp"

namespace engine {
class display_object;
}
class hero_item;
class room_item;
class room_object;

// Neither being a part of the other.
bool is_drawn_over(const engine::display_object& one, const engine::display_object& other);

// How far in front it stands, with all that holds it: as the foot of the wall, or beyond all, if not on the floor.
float floor_depth(const room_object& room, const room_item& item);

// The part of the thing that lies behind the cover.
float hidden_part(const engine::box& thing, const engine::box& cover);

// However the room is scrolled.
bool is_under_button(const room_object& room, const engine::box& thing);

// Whether a hero stands before the taker where the thing is held: nobody would find it in there.
bool is_behind_hero(const room_object& room, const engine::box& thing, const room_item& taker);

// Whether a thing that rests there hides a hero's face or belly.
bool is_before_somebody(const room_object& room, const engine::box& at_rest);

// How far in front something lies that hides more than half of the item, which is to rest there at that depth.
std::optional<float> depth_of_cover(const room_object& room, const room_item& item, const engine::box& at_rest,
                                    float depth);

// Whether another hero is where he would stand, so that one hides the other.
bool is_on_somebody(const room_object& room, const hero_item& hero, const engine::box& at_rest);

// The greatest part of him that another hero would hide there, or he of another.
float crowding(const room_object& room, const hero_item& hero, const engine::box& at_rest);
