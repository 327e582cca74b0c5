// Something that can be chosen breathes: it is stretched a little, up and across in turn, until its bounce is stopped.
#pragma once

#include "game/ui/ui_effects.hpp"

inline void breathe(engine::display_object& object) {
    ui_effects::bounce(object, {.times = {500, 500, 500, 500}, .scales_x = {0.97f, 1, 0.97f, 1},
                                .scales_y = {1, 0.97f, 1.01f, 0.96f}, .loop = true});
}
