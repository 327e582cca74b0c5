// A tap does it, and so does a short stroke upwards as soon as it is one: small fingers wipe at what they want.
#pragma once

#include <cmath>
#include <utility>

#include "game/rooms/room_item.hpp"

inline void on_tap_or_flick(room_item& item, std::function<void()> act) {
    item.on_touch = [act = std::move(act), done = false](const item_event& event) mutable {
        if (event.began()) done = false;
        const bool flicked = event.moved() && std::abs(event.x - event.x_start) < 2 && event.y - event.y_start < -5;
        if ((event.ended() || flicked) && !std::exchange(done, true)) act();
    };
}
