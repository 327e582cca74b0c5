// Clocks on a wall show the player's own time.
#pragma once

#include "engine/clock.hpp"
#include "game/rooms/room_item.hpp"

// The parts of its drawing; not every clock has a hand for the seconds.
inline void set_hands(const room_item& clock, std::string_view hours, std::string_view minutes,
                      std::string_view seconds = {}) {
    const std::tm now = engine::clock::local_time(engine::clock::calendar());
    clock.part(hours).rotation = float(now.tm_hour % 12 * 60 + now.tm_min) / 2;
    clock.part(minutes).rotation = float(6 * now.tm_min);
    if (!seconds.empty()) clock.part(seconds).rotation = float(6 * now.tm_sec);
}
