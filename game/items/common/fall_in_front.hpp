// Things that somebody lets go of in mid-air come down in front of him, where they are seen.
#pragma once

#include "engine/geometry.hpp"

class room_item;

void fall_in_front(room_item& thing, const room_item& of, engine::point from);  // from a content point
