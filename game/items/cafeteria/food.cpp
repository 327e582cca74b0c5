/*
 * Limits how many pieces of a food there may be, and softens the sounds of pieces that fall
 * together.
 */
#include "game/items/cafeteria/food.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

int get_food_counter(const room_item& near, std::string_view count_idx) {
    const auto& counters = near.room_ref->counters;
    auto found = counters.find(count_idx);
    return found == counters.end() ? 0 : found->second;
}

bool can_spawn_new(const room_item& dispenser, std::string_view id, int pending) {
    const engine::json& kind = item_definitions::of("cafeteria").find(id).properties;
    // With a limit of 10, 8 in the room and 2 pending leave no room.
    return get_food_counter(dispenser, id) + pending < kind.value("most", 10);
}

float item_reset_fall_volume() {
    static double last = -1;
    static int in_this_step = 0;
    const double now = engine::clock::game_ms();
    // Calls at the same game time give 1, 0.8, 0.6 and so on, and 0 from the sixth.
    in_this_step = now == last ? in_this_step + 1 : 0;
    last = now;
    return std::max(0.0f, 1 - 0.2f * float(in_this_step));
}

}  // namespace cafeteria
