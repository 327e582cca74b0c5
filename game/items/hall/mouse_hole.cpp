/*
 * A tap opens the leaf, and a mouse springs up, squeaks, waits and sinks again before the leaf
 * shuts. The steps are chained by a timer and the end of the last transition.
 */
#include "game/frame/sounds.hpp"
#include "game/items/common/doors.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

namespace {

constexpr float below_the_floor = 20;
constexpr double stays = 1300;  // ms
const door_looks door{.closed = {"leaf"}};

void look_out(room_item& hole, engine::display_object& mouse, float stands) {
    // The opened look doubles as the busy flag: taps are ignored for about 1500 ms, until the
    // mouse is down and the leaf shut.
    if (hole.part("opened").visible) return;
    turn_door(hole, door, true, false);
    mouse.y = stands + below_the_floor;
    sounds::play_sound("mouse_squeak");
    hole.create_transition("mouse", mouse, {.y = stands, .time = 350, .shape = engine::easings::out_back});
    // Starts together with the 350 ms rise, so the mouse stands still for about 950 ms.
    hole.create_timer("mouse", stays, [&hole, &mouse, stands] {
        hole.create_transition("mouse", mouse, {.y = stands + below_the_floor, .time = 200,
                                                .shape = engine::easings::in_sine,
                                                .on_complete = [&hole] { turn_door(hole, door, false, false); }});
    });
}

}  // namespace

void add_mouse_hole_functions(room_item& hole) {
    auto& mouse = hole.part("mouse");
    // The height is taken once, before the mouse first moves; read later, it could be one from the
    // middle of a move.
    hole.on_touch = [&hole, &mouse, stands = mouse.y](const item_event& event) {
        if (event.ended()) look_out(hole, mouse, stands);
    };
}

}  // namespace hall
