#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

void add_case_functions(room_item& box) {
    auto& sound = box.own<engine::play_id>();
    box.open = [&box, &sound](bool on, bool silent) {
        box.is_opened = on;
        show_either(box, on, "opened", "closed");
        box.layer("inside")->visible = on;
        if (!silent) sounds::stop_play_sound(sound, on ? "instrument_trunk_open" : "instrument_trunk_close");
        box.report();
    };
    box.on_insert = [](room_item& item) {      // guitars lie in it
        return insert_place{.r = item.floor_rotate ? std::optional(-90.0f) : std::nullopt};
    };
    open_on_tap(box);
    box.open(box.is_opened == true, true);
}

}  // namespace musicroom
