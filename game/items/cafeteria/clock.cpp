#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/clock_hands.hpp"

namespace cafeteria {

namespace {

constexpr float silent_at = 100;           // points off screen

float volume(const room_item& clock) {
    const engine::box screen = engine::screen::play_area(), drawn = clock.content_bounds();
    const float off = std::max({screen.x_min - drawn.x_max, drawn.x_min - screen.x_max, 0.0f});
    return std::max(0.0f, 1 - off / silent_at);
}

}  // namespace

void add_cafeteria_clock_functions(room_item& clock) {
    set_hands(clock, "hour", "minute");
    clock.create_timer("tick", 1000, [&clock] {
        set_hands(clock, "hour", "minute");
        if (const float loud = volume(clock); loud > 0) sounds::play_sound("clock_tick", {.factor = loud});
    }, 0);
}

}  // namespace cafeteria
