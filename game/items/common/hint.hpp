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
// At once, and answers how many ms it takes. A touch ends it; then nothing follows.
double slide_into_sight(const room_object& room, const engine::display_object& thing, std::function<void()> then = [] {});
