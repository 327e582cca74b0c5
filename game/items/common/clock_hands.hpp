// Clocks on a wall show the player's own time.
#pragma once

#include "engine/clock.hpp"
#include "game/rooms/room_item.hpp"

// The parts of its drawing; not every clock has all of them.
inline void set_hands(const room_item& clock, std::string_view hours, std::string_view minutes,
                      std::string_view seconds = {}) {
    const std::tm now = engine::clock::local_time(engine::clock::calendar());
    const auto turn = [&clock](std::string_view name, float angle) {
        if (auto* hand = clock.item(name)) hand->rotation = angle;
    };
    turn(hours, float(now.tm_hour % 12 * 60 + now.tm_min) / 2);
    turn(minutes, float(6 * now.tm_min));
    turn(seconds, float(6 * now.tm_sec));
}
