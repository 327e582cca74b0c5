/*
 * Builds a solid from layers that lie on one another, each with a file named after solid and
 * layer, and turns it into another one by swapping those files and tinting again.
 */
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
    // The layers are added in this order, the face last; the map sorts them by name and doesn't
    // keep it.
    for (const char* layer : {"tint", "multiply", "face"})
        layers_[layer] = add_solid_layer(*this, solid, layer, scale, anchor_y);
    layers_["multiply"]->blend = engine::blend_mode::multiply;
    layers_["multiply"]->alpha = 0.8f;
    // Sets the name and the tints; the pictures are already the right ones.
    show(solid, paper);
}

void solid_picture::show(int solid, int paper) {
    name = definitions::solid_of(solid).name;
    for (const auto& [layer, part] : layers_) part->set_picture(layer_file(solid, layer));
    for (const char* paper_layer : {"tint", "multiply"})
        layers_[paper_layer]->tint = definitions::paper_of(paper).sheet;
}

}  // namespace geometry
