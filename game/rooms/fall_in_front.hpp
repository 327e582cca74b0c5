// Things that somebody lets go of in mid-air come down in front of him, where they are seen.
#pragma once

#include "engine/geometry.hpp"

class room_item;

float in_front_of(const room_item& somebody);  // the foot of what stands there, in content coordinates
void fall_in_front(room_item& thing, const room_item& of, engine::point from);  // from a content point
