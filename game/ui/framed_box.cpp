/*
 * Lays out a board around its own centre: the corners keep their size, the sides stretch in one
 * direction and the inside in both.
 */
#include "game/ui/framed_box.hpp"

#include <cmath>

#include "engine/display/picture.hpp"
#include "game/frame/dirs_def.hpp"

namespace {
constexpr float piece = 25;
}

// On whole points: the pieces meet without a seam.
framed_box::framed_box(float width, float height) {
    const float inner_width = std::round(width) - 2 * piece, inner_height = std::round(height) - 2 * piece;
    // A width of 300 leaves 250 inside and puts the side pieces at 137.5, where they cover 125 to
    // 150.
    const float x = (inner_width + piece) / 2, y = (inner_height + piece) / 2;
    auto put = [this](const char* file, float x, float y, float width, float height) {
        auto& made = add<engine::image>(dirs_def::popups + file, width, height);
        made.x = x, made.y = y;
        // The same pictures serve both sides, mirrored on the right.
        if (x > 0) made.x_scale = -1;
    };
    put("popup_inside.png", 0, 0, inner_width, inner_height);
    put("popup_side_upper.png", 0, -y, inner_width, piece);
    put("popup_side_lower.png", 0, y, inner_width, piece);
    for (float side : {-x, x}) {
        put("popup_side_left_right.png", side, 0, piece, inner_height);
        put("popup_edge_up.png", side, -y, piece, piece);
        put("popup_edge_down.png", side, y, piece, piece);
    }
}
