#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/gym/gym.hpp"

namespace gym {

void add_door_fence_functions(room_item& gate) {
    auto& sound = gate.own<engine::play_id>();
    gate.open = [&gate, &sound](bool on, bool silent) {
        gate.is_opened = on;
        show_either(gate, on, "left_opened", "left_closed");
        show_either(gate, on, "right_opened", "right_closed");
        if (!silent) sounds::stop_play_sound(sound, on ? "door_outside_open" : "door_outside_close");
        gate.report();
    };
    open_on_tap(gate);
    gate.open(false, true);
}

}  // namespace gym
