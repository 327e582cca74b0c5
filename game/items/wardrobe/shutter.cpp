#include "game/items/wardrobe/shutter.hpp"

#include <algorithm>
#include <cmath>

#include "game/frame/sounds.hpp"
#include "game/rooms/room_item.hpp"

namespace {

constexpr float raised = 0, lowered = 150, sound_every = 5;  // points

struct blind {
    float start = 0;                       // y of the finger at the last move
    float last_shade_y = 0;                // of the blind at its last sound
    engine::play_id rustle, settle;
};

void settle(room_item& shutter, engine::display_object& cloth) {
    const float y = cloth.y;
    auto fall = [&shutter, &cloth, y] {
        shutter.create_transition("cover", cloth, {.y = y, .time = 1000, .shape = engine::easings::out_bounce});
    };
    shutter.create_transition("cover", cloth,
                              {.y = y - 10, .time = 150, .shape = engine::easings::out_sine, .on_complete = fall});
}

}  // namespace

void add_shutter_functions(room_item& shutter) {
    blind& state = shutter.own<blind>();
    engine::group& cloth = *shutter.layer("shutter");
    auto set_cover = [&cloth](float y) { cloth.y = std::clamp(y, raised, lowered); };
    shutter.replays["set_cover"] = replay::from(set_cover);
    shutter.touch_must_end = true;
    shutter.on_touch = [&shutter, &state, &cloth, set_cover](const item_event& event) {
        if (event.began()) {
            state.start = event.y;
            shutter.cancel_transition("cover");
            set_cover(cloth.y);
            state.last_shade_y = cloth.y;
        } else if (event.moved()) {
            set_cover(cloth.y + event.y - std::exchange(state.start, event.y));
            if (std::abs(cloth.y - state.last_shade_y) > sound_every &&
                sounds::play_full_sound(state.rustle, "windows_blinds"))
                state.last_shade_y = cloth.y;
        } else {
            shutter.remember("set_cover", cloth.y);
            shutter.report("shader_callback", cloth.y);
            sounds::stop_play_sound(state.settle, "windows_blinds_relase");
            settle(shutter, cloth);
        }
    };
}
