// Fingers on the stage. A touch goes to the topmost object that takes it, falls through when a handler declines,
// and follows the focus; a running touch can be handed to another object, which then sees a fresh "began".
#pragma once

#include <functional>

#include "engine/geometry.hpp"
#include "engine/life.hpp"

namespace engine {

class display_object;

enum class touch_phase { began, moved, ended, cancelled };

struct touch_event {
    touch_phase phase = touch_phase::began;
    int finger = 1;
    float x = 0, y = 0;              // content coordinates
    float x_start = 0, y_start = 0;  // where it began
    double time = 0;                 // game clock, ms
    display_object* target = nullptr;  // whose handler runs
    bool forced = false;             // made by the game, not by a finger
    bool no_anim = false;            // the receiver acts without its pressing animation
    ref<mortal> real_target = {};    // who handed the touch on
};

// Answers whether the touch is taken; what is declined falls through to the objects below.
using touch_handler = std::function<bool(const touch_event&)>;

namespace touch {
void set_focus(display_object* object, int finger = 1);  // null: none
display_object* focus(int finger = 1);
void set_several_fingers(bool on);  // default: only the first finger counts
void hand_on(const touch_event& running, display_object& to);  // focus and a "began" at the present place
}  // namespace touch

}  // namespace engine
