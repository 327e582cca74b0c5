#include "game/minigames/common/tile.hpp"

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"

void add_tile(engine::group& to, const std::string& written, engine::colour in) {
    to.add<engine::image>("images/minigames/classroom/mg_math/card.png");
    to.add<engine::text>(written, engine::text_style{.font = "riffic-bold", .size = 35, .tint = in}).y = -6;
}
