#include "game/services/promotion/press.hpp"

#include "game/frame/sounds.hpp"
#include "game/popups/lib_popups.hpp"

using engine::touch_phase;

void answer_presses(engine::display_object& button, press what) {
    button.touch = [&button, what = std::move(what)](const engine::touch_event& e) {
        if (e.phase == touch_phase::began && what.enabled) engine::touch::set_focus(&button, e.finger);
        const bool lifted = e.phase == touch_phase::ended || e.phase == touch_phase::cancelled;
        if (!lifted || engine::touch::focus(e.finger) != &button) return true;
        engine::touch::set_focus(nullptr, e.finger);
        if (!what.enabled || !lib_popups::is_within_bounds(button, e)) return true;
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
