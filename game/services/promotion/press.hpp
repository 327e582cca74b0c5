// Makes any picture of a full-screen view a button: it holds the touch, and a release inside its bounds sounds and bounces
// it; then it acts. Meanwhile its view answers no other touch.
#pragma once

#include "game/ui/meant_taps.hpp"
#include "game/ui/ui_effects.hpp"

struct press {
    bool& enabled;                       // of the view; a touch while it is off is swallowed
    std::function<void()> action;        // after the bounce
    ui_effects::effect_params bounce = {.times = {80, 70, 60}, .scales = {0.9f, 1.1f, 1}};
    engine::display_object* bounced = nullptr;  // null: the button itself
    bool at_once = false;                // it acts while it bounces, and its view answers on
    bool (*counts)(const engine::touch_event&) = is_meant;  // which taps do
};

void answer_presses(engine::display_object& button, press what);
