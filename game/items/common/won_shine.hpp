// How a room shows what was won elsewhere, and the light behind it, which goes out by itself.
#pragma once

#include "game/rooms/unlock_shine.hpp"

// From `post_create_next_frame` on the loading picture still covers the room for a moment.
inline void celebrate_in_sight(game_object& won, std::function<void()> celebration) {
    constexpr double covered = 400;        // ms
    won.create_timer("celebrate", covered, std::move(celebration));
}

inline unlock_shine& shine_for_a_while(game_object& won, engine::group& in, engine::point at = {}) {
    auto& shine = won.add_item<unlock_shine>("unlock_shine", in, at.x, at.y);
    shine.start(true);
    shine.fade_out([&won] { won.destroy_item("unlock_shine"); }, 4500);
    return shine;
}
