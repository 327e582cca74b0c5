// The light behind what was won elsewhere, which goes out by itself.
#pragma once

#include "game/rooms/unlock_shine.hpp"

inline unlock_shine& shine_for_a_while(game_object& won, engine::group& in, engine::point at = {}) {
    auto& shine = won.add_item<unlock_shine>("unlock_shine", in, at.x, at.y);
    shine.start(true);
    shine.fade_out([&won] { won.destroy_item("unlock_shine"); }, 4500);
    return shine;
}
