// Black bars over what a screen shows beyond the play area: at the sides of very long ones, above and below square
// ones. They lie above everything else.
#pragma once

#include <string>
#include <vector>

#include "game/display/game_object.hpp"

namespace lib_overlay {

void load();                             // once; they stay for the whole run

inline engine::ref<game_object> stage;   // items: left, right, top, bottom, as far as they are needed
inline float overlay_diff_y = 0;         // height of the upper bar

void reposition(float offset);           // upper and lower bar, outwards
void set_color(engine::colour color = {0, 0, 0},
               const std::vector<std::string>& names = {"left", "right", "top", "bottom"});
void set_image(image_def image, std::string_view position = {});  // "top": on the upper edge

}  // namespace lib_overlay
