/*
 * Lets a button bounce in from a hundredth of its size, and makes it invisible once it has shrunk
 * back to that.
 */
#include "game/services/promotion/configured_button.hpp"

#include "game/ui/ui_effects.hpp"

void configured_button::pop_in() {
    ui_effects::bounce(*this, {.times = {150, 70, 60}, .scales = {1.1f, 0.9f, 1}, .start_scale_x = 0.01f, .start_scale_y = 0.01f});
}

void configured_button::shrink_away() {
    create_transition("shrink", *this, {.x_scale = 0.01f, .y_scale = 0.01f, .time = 150, .on_complete = [this] { visible = false; }});
}
