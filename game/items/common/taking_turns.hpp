// Two glows that light up by turns: chains of lights, dance floors.
#pragma once

#include "game/display/game_object.hpp"

struct glowing {
    float brightest = 0.75f;
    double in = 1000, out = 750;           // ms
};

// `rising` begins. One alone has nobody to take turns with.
inline void take_turns(game_object& lights, const std::string& rising, const std::string& falling, glowing how = {}) {
    if (!lights.item(rising) || !lights.item(falling)) return;
    const engine::easing shape = engine::easings::in_sine;
    lights.create_transition(falling, *lights.item(falling), {.alpha = 0, .time = how.out, .shape = shape});
    lights.create_transition(rising, *lights.item(rising),
                             {.alpha = how.brightest, .time = how.in, .shape = shape,
                              .on_complete = [&lights, rising, falling, how] {
                                  take_turns(lights, falling, rising, how);
                              }});
}
