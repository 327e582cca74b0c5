#include "game/frame/sounds.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/ui_effects.hpp"

namespace {

constexpr int swings = 4;

// The clapper swings further than its bell, and the other way.
void ring(room_item& bell, bool& ringing) {
    ringing = true;
    ui_effects::shake(*bell.item("bell"), {.angle = 14, .time_min = 420, .loops = swings, .angle_decrease_factor = 0.2f,
                                           .callback = [&ringing] { ringing = false; }});
    ui_effects::shake(*bell.item("clapper"), {.angle = -24, .time_min = 420, .loops = swings});
    sounds::play_sound("school_bell");
}

}  // namespace

void add_bell_functions(room_item& bell) {
    auto& ringing = bell.own<bool>(false);
    bell.on_touch = [&bell, &ringing](const item_event& event) { if (event.ended() && !ringing) ring(bell, ringing); };
}
