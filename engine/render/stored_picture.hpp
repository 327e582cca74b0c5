// A picture of the resource folder, packed among others by the bake. Unpacked it has the bake's resolution, or that of the
// screen if it shows less.
#pragma once

#include <cstddef>
#include <filesystem>
#include <map>
#include <string>

#include "engine/render/bitmap.hpp"
#include "engine/render/textures.hpp"

namespace engine {

struct stored_picture : texture_region {
    std::string name;
    const std::filesystem::path* file = nullptr;  // holds it as one LZ4 block of premultiplied RGBA
    std::size_t at = 0, bytes = 0;
    int columns = 0, rows = 0;                    // pixels

    bitmap unpack() const;                        // empty when that fails; may be called in the background
    bitmap read() const;                          // reports that, and is transparent then
    bitmap for_screen(bitmap unpacked, float sharpness) const;
    void put_on_page(const bitmap& pixels);
};

using picture_list = std::map<std::string, stored_picture, std::less<>>;
picture_list& stored_pictures();  // by their paths

float sharpness();                // pixels a point that are worth having on this screen

}  // namespace engine
