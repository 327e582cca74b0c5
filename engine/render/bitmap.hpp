// A picture in memory on its way to the graphics card: premultiplied RGBA, row after row.
// It is read in the resolution of the bake and shrunk to that of the screen.
#pragma once

#include <cstdint>
#include <vector>

namespace engine {

struct bitmap {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels;

    bitmap() = default;
    bitmap(int w, int h) : width(w), height(h), pixels(std::size_t(w) * h) {}

    const std::uint32_t* row(int y) const { return &pixels[std::size_t(y) * width]; }
    std::uint32_t* row(int y) { return &pixels[std::size_t(y) * width]; }

    bitmap shrunk(int to_width, int to_height) const;  // each pixel the average of those that it covers
};

}  // namespace engine
