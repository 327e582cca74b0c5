#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

void add_powder_functions(room_item& powder) {
    auto& sound = powder.own<engine::play_id>();
    powder.open = [&powder, &sound](bool on, bool silent) {
        powder.is_opened = powder.part("touch_on").touchable = on;
        show_either(powder, on, "on", "off");
        if (!silent) sounds::stop_play_sound(sound, on ? "powder_case_open" : "powder_case_close");
        powder.report();
    };
    open_on_tap(powder);
    powder.open(powder.is_opened == true, true);
}

}  // namespace musicroom
