// Pictures that appear together share pages, so that the game draws them without changing the texture.
// Each picture's border is spread outwards, so that nothing of its neighbours shows when it is scaled.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tools/bake/bitmap.hpp"

namespace bake {

struct picture {
    std::string name;      // "images/ui/buttons/home.png"
    bitmap pixels;
    double width, height;  // points
    int page = 0, x = 0, y = 0;
};

// Gives every picture its place; returns the size of each page.
std::vector<pixel_box> arrange(std::vector<picture>& pictures);

// A page file: width and height (little-endian, 32 bits), then the premultiplied RGBA pixels as one LZ4 block.
void write_page(const std::filesystem::path& file, pixel_box size, const std::vector<picture>& pictures, int page);

}  // namespace bake
