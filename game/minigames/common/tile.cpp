#include "game/minigames/common/tile.hpp"

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"

tile::tile(const std::string& written, engine::colour in) {
    name = written;
    add<engine::image>("images/minigames/classroom/mg_math/card.png");
    add<engine::text>(written, engine::text_style{.font = "riffic-bold", .size = 35, .tint = in}).y = -6;
}
