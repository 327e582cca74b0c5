#include "game/items/common/fridge_door.hpp"

#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"

void add_fridge_door(room_item& fridge, bool open_at_first) {
    auto& sound = fridge.own<engine::play_id>();
    fridge.open = [&fridge, &sound](bool on, bool no_anim) {
        fridge.is_opened = on;
        show_either(fridge, on, "opened", "closed");
        fridge.part("inside").visible = on;
        if (!no_anim) sounds::stop_play_sound(sound, on ? "fridge_open" : "fridge_close");
        fridge.report();
    };
    open_on_tap(fridge);
    fridge.open(open_at_first, true);
}
