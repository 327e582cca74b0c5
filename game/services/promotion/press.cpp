#include "game/services/promotion/press.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"

void answer_presses(engine::display_object& button, press what) {
    button.touch = [&button, what = std::move(what)](const engine::touch_event& e) {
        if (!what.enabled || !is_held(e) || !is_lifted(e) || !is_over(e)) return true;
        sounds::buttonSound();
        auto bounce = what.bounce;
        what.enabled = what.at_once;
        if (!what.at_once)
            bounce.callback = [&enabled = what.enabled, action = what.action] {
                enabled = true;
                action();
            };
        ui_effects::bounce(what.bounced ? *what.bounced : button, bounce);
        if (what.at_once) what.action();
        return true;
    };
}
