// How a button appears on a thing.
#pragma once

#include "game/ui/ui_effects.hpp"

inline void pop_in(engine::display_object& button, double delay = 0) {
    ui_effects::bounce(button, {.times = {0, delay, 175, 100, 75},
                                .scales = {0.01f, 0.01f, 1.1f, 0.95f, 1},
                                .name = "transition"});
}
