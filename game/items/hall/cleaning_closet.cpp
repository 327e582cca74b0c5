#include "game/items/common/doors.hpp"
#include "game/items/common/pop_in.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/magic_broom.hpp"

namespace hall {

void add_cleaning_closet_functions(room_item& closet) {
    auto& button = closet.part<round_button>("button");
    button.params.callback = [] {
        if (lib_interface::interface) magic_broom::offer(*lib_interface::interface, "cleaning closet");
    };
    add_door(closet, {"cabinet_open", "cabinet_close", {.opened = {"door_opened"}, .closed = {"door_closed"}}, {},
                      [&button](bool on, bool silent) {
                          button.visible = on;
                          if (on && !silent) pop_in(button);
                      }});
    closet.open(false, true);
    for (auto part : {"door_opened", "door_closed"}) closet.part(part).hit_testable = true;
}

}  // namespace hall
