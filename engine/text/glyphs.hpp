// Drawn glyphs, kept on texture pages of their own, one picture for each size in pixels at which they appear.
#pragma once

#include "engine/render/textures.hpp"
#include "engine/text/font.hpp"

namespace engine {

struct glyph_picture {
    texture_region region;       // without a page: there is nothing to see, as in a blank
    float left = 0, top = 0;     // pixels from the glyph's origin to the picture's upper left corner
    float width = 0, height = 0;
};

// `pixels` is the size of the font; `shift` moves the glyph right by quarters of a pixel, 0 to 3;
// `rim` widens it on all sides, in sizes.
const glyph_picture& find_glyph(const font_face& face, unsigned glyph, float pixels, int shift, float rim = 0);

// Called after each drawing: begins anew when the pages have become too many.
void release_old_glyphs();

}  // namespace engine
