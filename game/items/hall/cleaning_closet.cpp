#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/magic_broom.hpp"
#include "game/ui/ui_effects.hpp"

namespace hall {

void add_cleaning_closet_functions(room_item& closet) {
    auto& sound = closet.own<engine::play_id>();
    auto& button = closet.part<round_button>("button");
    button.params.callback = [] {
        if (lib_interface::interface) magic_broom::offer(*lib_interface::interface, "cleaning closet");
    };
    closet.open = [&closet, &sound, &button](bool on, bool silent) {
        closet.is_opened = on;
        show_either(closet, on, "door_opened", "door_closed");
        button.visible = on;
        if (!silent) {
            if (on) ui_effects::bounce(button, {.times = {0, 175, 100, 75}, .scales = {0.01f, 1.1f, 0.95f, 1}});
            sounds::stop_play_sound(sound, on ? "cabinet_open" : "cabinet_close");
        }
        closet.report();
    };
    open_on_tap(closet);
    closet.open(false, true);
    for (auto part : {"door_opened", "door_closed"}) closet.part(part).hit_testable = true;
}

}  // namespace hall
