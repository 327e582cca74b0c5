// Lines and figures that developers lay over the running game. Each call shows one, or takes it away again.
#pragma once

#include "engine/display/shapes.hpp"

namespace screen_marks {

void frame_rate();
void particle_count();
void safe_zone();                        // what notches leave: the device's (red), and the game's own, alike on both sides
void soft_button();                      // where phones draw the bar that leads home
void safe_area();                        // the 480 x 320 points that every screen shows

engine::shape& outline(engine::group& in, const engine::box& area, engine::colour tint, float width);

}  // namespace screen_marks
