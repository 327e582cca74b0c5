/*
 * Makes the powder case a door with its own looks and sounds, whose inner touch part works only
 * while it is open, and silently restores its saved state.
 */
#include "game/items/common/doors.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

namespace musicroom {

void add_powder_functions(room_item& powder) {
    add_door(powder, {"powder_case_open", "powder_case_close", {.opened = {"on"}, .closed = {"off"}}, {},
                      [&powder](bool on, bool) { powder.part("touch_on").touchable = on; }});
    powder.open(powder.is_opened == true, true);
}

}  // namespace musicroom
