/*
 * Makes the one cheat menu, fills it with the rows from cheat_rows() and hides its handle where
 * only a simulator should show it. Four unseen areas in the corners of the screen then pass their
 * taps to gesture_, and the right round of them brings the handle back. Calling open() again
 * reuses the menu but hides the handle anew on such devices.
 */
#include "game/devtools/cheat_menu.hpp"

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/display/picture.hpp"
#include "engine/stage.hpp"
#include "game/devtools/cheat_rows.hpp"
#include "game/frame/tavrin_settings.hpp"

void cheat_menu::open() {
    if (!menu) menu = engine::create<cheat_menu>();
    menu->come_forward();
    menu->hide_on_devices();
}

cheat_menu::cheat_menu() : side_panel({.tint = {0, 1, 0}, .handle_rises = false, .pace = 1}) {
    name = "cheat_menu";
    add_buttons(list(), cheat_rows(), look());
    watch_corners();
    // Its logo tells why a touch does nothing.
    engine::events::listen(*this, "interface_disable", [this, free = logo().style().tint](const engine::event& e) {
        // `free` holds the tint from before any change, so the logo gets its own colour back. An
        // event without a mode counts as false.
        logo().set_tint(e.fields.value("mode", false) ? engine::colour{1, 0, 0} : free);
    });
}

void cheat_menu::hide_on_devices() {
    if (!tavrin_settings.qd_debug_simulator_only || engine::device::simulator()) return;
    show_handle(false);
    // Hidden and untouchable go together here, and watch_corners() undoes both.
    handle().touchable = false;
}

void cheat_menu::watch_corners() {
    constexpr float size = 50;
    const engine::box screen = engine::screen::play_area();
    const float left = screen.x_min + size / 2, right = screen.x_max - size / 2;
    const float top = screen.y_min + size / 2, bottom = screen.y_max - size / 2;
    int corner = 0;
    // Corners are numbered clockwise from the top left, 0 to 3, and gesture_ is given these
    // numbers.
    for (const engine::point at : {engine::point{left, top}, {right, top}, {right, bottom}, {left, bottom}}) {
        auto& area = engine::create<engine::rectangle>(size, size);
        area.x = at.x, area.y = at.y;
        // Without hit_testable an area that isn't visible would get no touches.
        area.visible = false, area.hit_testable = true;
        // The areas are made on their own and not as parts of the menu, so the handler holds a
        // reference that it can check, in case the menu is gone.
        area.touch = [menu = engine::ref(*this), corner = corner++](const engine::touch_event& e) {
            const bool counts = menu && !menu->handle_shown() && e.phase == engine::touch_phase::began;
            if (counts && menu->gesture_.tapped(corner, engine::clock::steady_ms())) {
                menu->show_handle(true);
                menu->handle().touchable = true;
            }
            return false;                // whatever lies below is touched too
        };
    }
}
