/*
 * Squeezes the curtain to 0.9 of its width and lets it spring back, with one sound spread over
 * both movements. The held flag and the running transition settle who starts the way back: a
 * release within the first 250 ms leaves it to the end of the squeeze, a later one does it at
 * once.
 */
#include "game/frame/sounds.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

namespace musicroom {

namespace {

struct pulled_curtain {
    bool held = false;
    engine::play_id rustle;
};

void move(room_item& curtain, float width, std::function<void()> then = {}) {
    curtain.create_transition("squeeze", curtain, {.x_scale = width, .time = 250, .shape = engine::easings::out_sine,
                                                   .on_complete = std::move(then)});
}

void let_go(room_item& curtain, const pulled_curtain& state) {
    move(curtain, 1);
    engine::audio::resume(state.rustle);
}

}  // namespace

// Pulled aside it stays so, and its rustling waits, until the finger lets go.
void add_curtain_side_functions(room_item& curtain) {
    auto& state = curtain.own<pulled_curtain>();
    // The way back depends on an end event; without one the curtain would stay squeezed and its
    // sound paused.
    curtain.dont_allow_room_scroll = curtain.touch_must_end = true;
    curtain.on_touch = [&curtain, &state](const item_event& event) {
        if (event.began()) {
            state.held = true;
            sounds::stop_play_sound(state.rustle, "curtain_touch");
            move(curtain, 0.9f, [&curtain, &state] {
                if (state.held) engine::audio::pause(state.rustle);
                else let_go(curtain, state);
            });
        } else if (event.ended()) {
            state.held = false;
            if (!curtain.transitions["squeeze"].running()) let_go(curtain, state);
        }
    };
    curtain.on_destroy = [&state] { engine::audio::stop(state.rustle); };
}

}  // namespace musicroom
