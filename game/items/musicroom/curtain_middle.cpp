#include "game/frame/sounds.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

// "Open" is lowered: then it hides the stage and all who are on it.
void add_curtain_middle_functions(room_item& curtain) {
    constexpr float lowered = 3;
    engine::display_object& cloth = curtain.part("middle");
    auto& sound = curtain.own<engine::play_id>();
    cloth.touchable = false;
    curtain.open = [&curtain, &cloth, &sound, raised = cloth.y](bool on, bool silent) {
        if (!silent && curtain.transitions["curtain_move"].running()) return;
        curtain.is_opened = cloth.touchable = on;
        const float y = on ? lowered : raised;
        curtain.cancel_transition("curtain_move");
        if (silent) return void(cloth.y = y);
        curtain.create_transition("curtain_move", cloth, {.y = y, .time = 500});
        sounds::stop_play_sound(sound, on ? "curtain_rope_down" : "curtain_rope_up");
        curtain.report();
    };
}
