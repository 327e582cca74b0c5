// What is heard while a finger pushes a row along: a sound for every few points, and never two at a time.
#pragma once

#include <cmath>
#include <string>

#include "engine/display/scroll_view.hpp"
#include "game/frame/sounds.hpp"

namespace fruits {

inline void let_sound(engine::scroll_view& row, const std::string& to_the_left, const std::string& to_the_right) {
    row.on_scroll = [&row, to_the_left, to_the_right, heard_at = row.content().x, sound = engine::play_id()]() mutable {
        const float way = row.content().x - heard_at;
        if (!row.dragging() || std::abs(way) <= 5) return;
        sounds::play_full_sound(sound, way < 0 ? to_the_left : to_the_right);
        heard_at += way;
    };
}

}  // namespace fruits
