#include "game/frame/sounds.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

namespace {

constexpr float lowered = 3;

// What is let go before it stays before it, and no finger reaches through.
void close_stage(room_item& curtain, bool on) {
    curtain.part("middle").touchable = on;
    curtain.container_is_full = !on;
    for (const std::string& place : curtain.properties.value("hides", std::vector<std::string>()))
        if (room_item* stage = curtain.room_ref->find(place)) stage->container_is_full = on;
}

}  // namespace

// "Open" is lowered: then it hides the stage and all who are on it.
void add_curtain_middle_functions(room_item& curtain) {
    engine::display_object& cloth = curtain.part("middle");
    auto& sound = curtain.own<engine::play_id>();
    curtain.open = [&curtain, &cloth, &sound, raised = cloth.y](bool on, bool silent) {
        if (!silent && curtain.transitions["curtain_move"].running()) return;
        curtain.is_opened = on;
        close_stage(curtain, on);
        const float y = on ? lowered : raised;
        curtain.cancel_transition("curtain_move");
        if (silent) return void(cloth.y = y);
        curtain.create_transition("curtain_move", cloth, {.y = y, .time = 500});
        sounds::stop_play_sound(sound, on ? "curtain_rope_down" : "curtain_rope_up");
        curtain.report();
    };
    curtain.room_ref->heroes.curtain = curtain;
    curtain.open(false, true);
}

}  // namespace musicroom
