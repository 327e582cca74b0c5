/*
 * Keeps a picture's geometry in its own coordinates, where the anchor is the origin. Bounds and
 * hits are both worked out from the same four corner places, so corner offsets change what is
 * touched as well as what is measured.
 */
#include "engine/display/picture.hpp"

#include <algorithm>

#include "engine/render/textures.hpp"

namespace engine {

void picture::set_picture(std::string_view path) {
    path_ = path;
    region_ = path.empty() ? nullptr : find_picture(path);
}

void picture::move_anchor(float new_x, float new_y) {
    // Taken before anything changes, as it depends on the old place. With w = 100, going from
    // anchor 0.5 to 0 sends the own point -50 through it, and the result becomes the new x and y.
    const transform place = local_transform();
    const point moved = place(point{(new_x - anchor_x) * w, (new_y - anchor_y) * h});
    x = moved.x, y = moved.y;
    anchor_x = new_x, anchor_y = new_y;
}

std::array<point, 4> picture::corner_places() const {
    const float left = -anchor_x * w, top = -anchor_y * h, right = left + w, bottom = top + h;
    return {{{left + corners.x1, top + corners.y1}, {left + corners.x2, bottom + corners.y2},
             {right + corners.x3, bottom + corners.y3}, {right + corners.x4, top + corners.y4}}};
}

box picture::bounds() const {
    const auto places = corner_places();
    box all = {places[0].x, places[0].y, places[0].x, places[0].y};
    for (const point corner : places) all.include(corner);
    return all;
}

// Between its four sides, whichever way around they go.
bool picture::hit(point own) const {
    const auto places = corner_places();
    int left = 0, right = 0;
    for (int i = 0; i < 4; ++i) {
        const point from = places[i], to = places[(i + 1) % 4];
        const float side = (to.x - from.x) * (own.y - from.y) - (to.y - from.y) * (own.x - from.x);
        left += side < 0, right += side > 0;
    }
    // A point on a side's line counts for neither direction, so the edges themselves are hit.
    return left == 0 || right == 0;
}

image::image(std::string_view path, float width, float height) : picture(width, height) {
    set_picture(path);
    if (region_ && width == 0 && height == 0) w = region_->width, h = region_->height;
}

}  // namespace engine
