/*
 * Keeps one display across all scenes, made at the first request and set up anew at each later
 * one; the other functions do little or nothing while there is none.
 */
#include "game/ui/lib_interface.hpp"

#include "engine/stage.hpp"
#include "game/frame/services/devtools.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/lib_overlay.hpp"

namespace lib_interface {

heads_up_display& create_interface(interface_params params) {
    if (!interface) {
        interface = engine::create<heads_up_display>();
        engine::stage().insert(*interface, lib_overlay::stage.get());  // above the scenes, below the bars
        interface->create();
        if (tavrin_settings.qd_debug && tavrin_settings.debug) services::devtools.cheat_menu();
    }
    // The flag is cleared as it is read and so holds for one call only.
    interface->disable_touch(std::exchange(leave_disabled_on_create, false));
    interface->set_mode(std::move(params));
    return *interface;
}

void destroy_interface() {
    if (interface) interface->destroy();
}

void disable_touch(bool flag) {
    if (interface) interface->disable_touch(flag);
}

void wait_for_scene() {
    forget_presses();
    disable_touch(true);
    // Touches are directed to the blocker, which swallows them because touch was disabled just
    // before.
    engine::touch::give_all_to(interface ? interface->item("disable_touch") : nullptr);
}

}  // namespace lib_interface
