#include "game/services/promotion/press.hpp"

#include <numeric>

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/ui/bounced_press.hpp"

void answer_presses(engine::display_object& button, press what) {
    button.touch = [&button, what = std::move(what)](const engine::touch_event& e) {
        if (!what.enabled || !is_held(e) || !is_tap(e)) return true;
        sounds::buttonSound();
        ui_effects::bounce(what.bounced ? *what.bounced : button, what.bounce);
        if (!what.counts(e)) return true;
        if (what.at_once) return what.action(), true;
        what.enabled = false;
        const double time = std::accumulate(what.bounce.times.begin(), what.bounce.times.end(), 0.0);
        after_bounce(button, time, [&enabled = what.enabled, action = what.action](bool counts) {
            enabled = true;
            if (counts) action();
        });
        return true;
    };
}
