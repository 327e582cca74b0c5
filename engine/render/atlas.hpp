// Pages of the graphics card that fill up with pictures in the order in which they are first drawn: what appears
// together lies together, and is drawn in one call. A page that nobody draws any more is let go with all that is on it.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/textures.hpp"

namespace engine {

struct bitmap {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels;  // premultiplied RGBA, row after row
};

// Sets where `region` lies; its page becomes null again when that is let go.
void put_on_page(texture_region& region, const bitmap& picture);

void release_idle_pages();  // called after each drawing

}  // namespace engine
