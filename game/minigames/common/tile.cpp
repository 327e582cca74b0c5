/*
 * Lays the written text over a card picture and keeps that same text as the tile's name.
 */
#include "game/minigames/common/tile.hpp"

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"

tile::tile(const std::string& written, engine::colour in) {
    name = written;
    add<engine::image>("images/minigames/classroom/mg_math/card.png");
    constexpr float darker = 0.72f;
    // A full channel of 1 becomes 0.72 in the contour, and black stays black.
    const engine::colour contour{in.r * darker, in.g * darker, in.b * darker};
    add<engine::text>(written, engine::text_style{.font = "riffic-bold", .size = 35, .tint = in, .rim = 0.035f,
                                                  .rim_tint = contour}).y = -6;
}
