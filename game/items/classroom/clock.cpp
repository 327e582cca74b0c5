#include "engine/clock.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

namespace {

void show_time(const room_item& clock) {
    const std::tm now = engine::clock::local_time(engine::clock::calendar());
    clock.part("pointer_h").rotation = float(now.tm_hour % 12 * 60 + now.tm_min) / 2;
    clock.part("pointer_m").rotation = float(6 * now.tm_min);
    clock.part("pointer_s").rotation = float(6 * now.tm_sec);
}

}  // namespace

void add_clock_functions(room_item& clock) {
    show_time(clock);
    clock.create_timer("time", 1000, [&clock] { show_time(clock); }, 0);
}

}  // namespace classroom
