// The size of the screen in pixels, from which the `screen` functions of engine/stage.hpp follow.
// 480 x 320 points are scaled until one side fits; the rest of the screen shows more of the game.
#pragma once

#include "engine/stage.hpp"

namespace engine::screen {

void set(int width, int height, const insets& safe_area);  // insets in points
int width();
int height();
transform content_to_pixels(float scale = 1);

}  // namespace engine::screen
