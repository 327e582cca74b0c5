/*
 * Packs pictures into one bitmap with a border around each. lay_on_sheet() measures the boxes with
 * their borders, chooses a width, lets stb_rect_pack place them and copies the pixels. The x and y
 * that a piece receives are those of its own pixels, inside the border.
 */
#include "tools/bake/figures/sheet.hpp"

#include <stb_rect_pack.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace bake {

namespace {

constexpr int widest = 4080;  // many a texture ends at 4096, and the game adds a border
constexpr int border = 4;     // clean even when the sheet is shown at a quarter of its size

}  // namespace

bitmap lay_on_sheet(std::vector<piece_of_sheet>& pieces) {
    std::vector<stbrp_rect> boxes;
    double area = 0;
    int width = 0;
    for (const auto& piece : pieces) {
        const int w = piece.pixels.width + 2 * border, h = piece.pixels.height + 2 * border;
        boxes.push_back({int(boxes.size()), w, h});
        area += double(w) * h, width = std::max(width, w);
    }
    // Ten boxes of 100 by 100 have an area of 100000, so the width is int(1.1 * 316.2) = 347. A
    // single wider box widens the sheet; the height may grow up to `widest`.
    width = std::min(std::max(width, int(1.1 * std::sqrt(area))), widest);  // about as wide as tall
    stbrp_context context;
    std::vector<stbrp_node> nodes(width);
    stbrp_init_target(&context, width, widest, nodes.data(), width);
    if (!stbrp_pack_rects(&context, boxes.data(), int(boxes.size())))
        throw std::runtime_error("more pictures than a sheet holds");

    int right = 0, bottom = 0;
    for (const auto& box : boxes) right = std::max(right, box.x + box.w), bottom = std::max(bottom, box.y + box.h);
    bitmap sheet(right, bottom);
    for (const auto& box : boxes) {
        auto& [name, from, left, top] = pieces[box.id];
        left = box.x + border, top = box.y + border;
        for (int y = -border; y < from.height + border; ++y) {
            // The clamp repeats the first row above and the last one below: y from -4 to -1 reads
            // row 0. A piece needs at least one pixel for this.
            const std::uint32_t* source = from.row(std::clamp(y, 0, from.height - 1));
            std::uint32_t* target = sheet.row(top + y) + left;
            std::copy_n(source, from.width, target);
            std::fill_n(target - border, border, source[0]);
            std::fill_n(target + from.width, border, source[from.width - 1]);
        }
    }
    return sheet;
}

}  // namespace bake
