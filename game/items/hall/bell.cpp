#include "game/frame/sounds.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/ui_effects.hpp"

namespace hall {

namespace {

constexpr int swings = 4;

struct ringing {
    bool now = false;
};

// The clapper swings further than its bell, and the other way.
void ring(room_item& bell, ringing& state) {
    state.now = true;
    ui_effects::shake(bell.part("bell"), {.angle = 14, .time_min = 420, .loops = swings, .angle_decrease_factor = 0.2f,
                                           .callback = [&state] { state.now = false; }});
    if (auto* clapper = bell.item("clapper")) ui_effects::shake(*clapper, {.angle = -24, .time_min = 420, .loops = swings});
    sounds::play_sound("school_bell");
}

}  // namespace

void add_bell_functions(room_item& bell) {
    auto& state = bell.own<ringing>();
    bell.on_touch = [&bell, &state](const item_event& event) { if (event.ended() && !state.now) ring(bell, state); };
}

}  // namespace hall
