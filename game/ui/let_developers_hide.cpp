/*
 * Ties a control's alpha to a debug switch, first by its present state and then by events; other
 * builds leave the control untouched.
 */
#include "game/ui/let_developers_hide.hpp"

#include "engine/scenes.hpp"
#include "game/frame/tavrin_settings.hpp"

void let_developers_hide(engine::display_object& control) {
    if (!tavrin_settings.debug) return;
    if (engine::scenes::variable("dbg_interface_visibility") == false) control.alpha = 0;
    engine::events::listen(control, "dbg_event", [&control](const engine::event& event) {
        const auto visible = event.fields.find("interface_visibility");
        // Events without this field change nothing.
        if (visible != event.fields.end()) control.alpha = *visible == true ? 1 : 0;
    });
}
