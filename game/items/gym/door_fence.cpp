/*
 * Turns the gate into a door with two wings for each state, keeps the closed wings touchable even
 * while hidden, and starts it closed.
 */
#include "game/items/common/doors.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

void add_door_fence_functions(room_item& gate) {
    add_door(gate, {"door_outside_open", "door_outside_close",
                    {.opened = {"left_opened", "right_opened"}, .closed = {"left_closed", "right_closed"}}});
    for (auto wing : {"left_closed", "right_closed"}) gate.part(wing).hit_testable = true;  // it shuts where it was opened
    gate.open(false, true);
}

}  // namespace gym
