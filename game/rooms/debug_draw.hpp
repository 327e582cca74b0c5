// What the search for a landing place measures, drawn over everything: only with the setting debug_draw.
#pragma once

#include <string>

#include "engine/display/display_object.hpp"

class room_item;

namespace debug_draw {

void clear();
void obstacle(const std::string& name, const engine::box& area);                          // red
void landing(const engine::box& footprint, engine::point released, engine::point place);  // blue, red, white
void taker(const room_item& item);                // blue and green: what catches and holds
void coordinates(engine::display_object& thing);  // of what a table says "dbg", in every debug build
void drop_area(const engine::box& area, engine::point hero);                              // yellow: a door for heroes
void aim(engine::point at);                                                               // white, instead of the rest

}  // namespace debug_draw
