#include <cmath>

#include "engine/clock.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

namespace {

constexpr float left_end = 1400, right_end = 1650;  // of the tank, in the room

float any_height() { return float(-engine::random_int(35, 130)); }  // between the sand and the frame

// Turns to where it goes, and swims there.
void swim(room_item& fish, float to, double time, std::function<void()> then) {
    const float width = std::abs(fish.x_scale);
    auto go = [&fish, to, time, then = std::move(then)] {
        fish.transition =
            engine::start_transition(fish, {.x = to, .y = any_height(), .time = time, .on_complete = then});
    };
    fish.transition =
        engine::start_transition(fish, {.x_scale = to < fish.x ? -width : width, .time = 100, .on_complete = go});
}

void move(room_item& fish) {
    swim(fish, left_end, 12.5 * std::abs(fish.x - left_end),
         [&fish] { swim(fish, right_end, 2500, [&fish] { move(fish); }); });
}

}  // namespace

void add_fish_functions(room_item& fish) {
    fish.timer = engine::start_timer(fish, 1000, [&fish] { move(fish); });
}

}  // namespace hall
