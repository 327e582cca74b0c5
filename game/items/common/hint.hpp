// Whoever taps a thing that needs something else is shown where that is: a button jumps, a coin hops. What lies beside the
// screen comes into sight first.
#pragma once

#include <functional>

namespace engine {
class display_object;
}
class room_item;
class room_object;

void hint_at_button(const room_item& item);    // of its game; where that isn't there it stays hidden
void hint_at_heroes(const room_object& room, int times = 4);  // on their closed shelf, while the room has none
void bring_into_sight(const room_object& room, engine::display_object& thing, std::function<void()> then);
// What comes about there waits for the player: one who taps on stops the room, which sets out again when he rests.
void watch(const room_object& room, engine::display_object& thing, std::function<void()> then);
