#include "game/minigames/geometry/solid_picture.hpp"

#include "game/frame/dirs_def.hpp"
#include "game/minigames/geometry/definitions.hpp"

namespace geometry {

namespace {

std::string layer_file(int solid, std::string_view layer) {
    return dirs_def::geometry_shapes + "3d_" + definitions::solid_of(solid).name + "_" + std::string(layer) + ".png";
}

}  // namespace

engine::image& add_solid_layer(engine::group& parent, int solid, std::string_view layer, float scale, float anchor_y) {
    auto& made = parent.add<engine::image>(layer_file(solid, layer));
    made.w *= scale, made.h *= scale;
    made.anchor_y = anchor_y;
    return made;
}

solid_picture::solid_picture(int solid, int paper, float scale, float anchor_y) {
    const auto add = [&](const char* layer, engine::blend_mode blend, float opacity) -> engine::image& {
        auto& made = add_solid_layer(*this, solid, layer, scale, anchor_y);
        made.blend = blend, made.alpha = opacity;
        return made;
    };
    body_ = add("tint", engine::blend_mode::normal, 1);
    shine_ = add("add", engine::blend_mode::add, 0.35f);
    red_shine_ = add("add", engine::blend_mode::add, 0.8f);
    shade_ = add("multiply", engine::blend_mode::multiply, 0.8f);
    show(solid, paper);
}

void solid_picture::show(int solid, int paper) {
    constexpr int red = 1;                   // shines more than the others
    name = definitions::solid_of(solid).name;
    for (const auto& [part, layer] : {std::pair{body_, "tint"}, {shine_, "add"}, {red_shine_, "add"},
                                      {shade_, "multiply"}}) {
        part->set_picture(layer_file(solid, layer));
        part->tint = definitions::paper_of(paper).sheet;
    }
    red_shine_->visible = paper == red;
}

}  // namespace geometry
