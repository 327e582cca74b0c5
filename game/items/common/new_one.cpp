/*
 * Drops a new item from above the screen to where it was placed, and keeps it busy on the way.
 */
#include "game/items/common/new_one.hpp"

#include "engine/stage.hpp"
#include "game/rooms/room_item.hpp"

void fall_from_above(room_item& fresh, engine::easing landing, std::function<void()> landed, float hidden) {
    const float rest = fresh.y, top = fresh.parent()->to_local({0, engine::screen::play_area().y_min - hidden}).y;
    fresh.busy = true;
    fresh.y = top;
    fresh.p_y = rest;
    // The time grows with the way, 2 ms for each point: from -10 down to 400 takes 820 ms.
    fresh.create_transition("drop", fresh, {.y = rest, .time = 2.0 * (rest - top), .shape = std::move(landing),
                                            .on_complete = [&fresh, landed = std::move(landed)] {
                                                fresh.busy = false;
                                                if (landed) landed();
                                            }});
}
