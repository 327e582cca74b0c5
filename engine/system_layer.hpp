// What the device would show above the game: its alerts. The engine draws them itself.
// It lies above everything on the stage and gets touches first, whoever has the focus.
#pragma once

#include "engine/display/display_object.hpp"

namespace engine {

group& system_layer();         // made when it is needed
group* shown_system_layer();   // null: nothing is on it

// As large as the screen, behind something on the layer: the game below gets no touches.
display_object& add_veil(group& behind, float alpha);

}  // namespace engine
