// Fingers on the stage. A touch goes to the topmost object that takes it and falls through when a handler declines:
// to what lies below in the same group, then to the group itself. Each of its phases looks anew, unless an object has
// the focus. A running touch can be handed to another object, which then sees a fresh "began".
#pragma once

#include "engine/callback.hpp"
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
using touch_handler = callback<bool(const touch_event&)>;

namespace touch {
// The focus ends with its finger, whoever has it; sooner when it is set again or its object leaves the game.
void set_focus(display_object* object, int finger = 1);  // null: none
display_object* focus(int finger = 1);
void give_all_to(display_object* cover);  // it has the focus of every finger, now and later, until null is given
void set_focus_listener(std::function<void(display_object* now)> listener);  // told of every `set_focus`
void set_several_fingers(bool on);  // default: only the first finger counts
// Focus and a "began" at the present place; of a tap, whose finger is gone by then, also its end.
void hand_on(const touch_event& running, display_object& to);

// A finger of a window, a driver or a test; delivered in the next step, there at most one move.
void finger(touch_phase phase, int finger, float x, float y);
void cancel_all();  // every finger on the stage is lifted, its touch "cancelled"
void outdate();     // something else is on the screen now: the touches under way will end "cancelled"
double outdated_ms();  // game time since
double untouched_ms();  // game time since a finger was last there, or since launch
}  // namespace touch

}  // namespace engine
