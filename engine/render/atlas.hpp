// Pages of the graphics card that fill up with pictures in the order in which they are first drawn: what appears
// together lies together, and is drawn in one call. A page of which hardly anything is drawn any more is let go; what
// is still shown from it is put on another in the next drawing.
#pragma once

#include "engine/render/bitmap.hpp"
#include "engine/render/textures.hpp"

namespace engine {

// Sets where `region` lies; its page becomes null again when that is let go.
void put_on_page(texture_region& region, const bitmap& picture);

void release_idle_pages();  // called after each drawing
void release_all_pages();

}  // namespace engine
