// A picture in memory: premultiplied RGBA, row after row, as the game reads it.
// Parts of a drawing are rendered on one pixel grid and then cut to what is drawn.
#pragma once

#include <cstdint>
#include <vector>

namespace bake {

struct pixel_box {
    int left = 0, top = 0, right = 0, bottom = 0;  // right and bottom lie outside
    int width() const { return right - left; }
    int height() const { return bottom - top; }
    bool empty() const { return right <= left || bottom <= top; }
    pixel_box grown(int by) const { return {left - by, top - by, right + by, bottom + by}; }
};

struct bitmap {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels;

    bitmap() = default;
    bitmap(int w, int h) : width(w), height(h), pixels(std::size_t(w) * h) {}

    const std::uint32_t* row(int y) const { return &pixels[std::size_t(y) * width]; }
    std::uint32_t* row(int y) { return &pixels[std::size_t(y) * width]; }

    pixel_box drawn(int from, int to) const;  // what isn't empty between these columns
    bitmap cut(pixel_box box) const;          // may reach beyond the picture: empty there
};

}  // namespace bake
