#include "game/minigames/coloring/page.hpp"

namespace coloring {

page::page(int picture, const colored_page& colors, const detail& seen) : snapshot(seen.size, seen.size) {
    content_ = snapshot::content().add<color_page>(picture, colors);
    content_->set_scale(seen.scale);
    content_->x = seen.offset.x * seen.scale, content_->y = seen.offset.y * seen.scale;
}

void page::show(int region, const colored_region& state) {
    content_->show(region, state);
    invalidate();
}

}  // namespace coloring
