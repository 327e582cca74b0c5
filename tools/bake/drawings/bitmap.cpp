/*
 * Finds the bounds of what is drawn in a bitmap and copies boxes out of it.
 */
#include "tools/bake/drawings/bitmap.hpp"

#include <algorithm>

namespace bake {

pixel_box bitmap::drawn(int from, int to) const {
    // Begins inside out, so that it stays empty if no pixel is found; the first one sets all four
    // sides.
    pixel_box box{to, height, from, 0};
    for (int y = 0; y < height; ++y)
        for (int x = from; x < to; ++x)
            if (row(y)[x]) box = {std::min(box.left, x), std::min(box.top, y), std::max(box.right, x + 1), y + 1};
    return box;
}

bitmap bitmap::cut(pixel_box box) const {
    bitmap result(box.width(), box.height());
    // Only the overlap is copied, shifted to its place: with box.left -1, column 0 lands in column
    // 1, and column 0 of the result stays empty.
    const int left = std::max(box.left, 0), right = std::min(box.right, width);
    for (int y = std::max(box.top, 0); y < std::min(box.bottom, height); ++y)
        std::copy(row(y) + left, row(y) + right, result.row(y - box.top) + left - box.left);
    return result;
}

}  // namespace bake
