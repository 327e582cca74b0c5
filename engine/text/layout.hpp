// Where the glyphs of a text stand: shaped for their script, in reading order, broken into lines.
// All lengths are in sizes of the font, so one layout serves every size.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/font.hpp"

namespace engine {

struct placed_glyph {
    font_face* face;
    unsigned glyph;
    float x, y;  // of its origin on the baseline, from the text's upper left corner
};

struct text_layout {
    std::vector<placed_glyph> glyphs;
    float width = 0, height = 0;
};

// Lines break at `wrap`, unless it is 0; `aligned` is 0 for left, 0.5 for centred, 1 for right. Centred lines are balanced.
text_layout lay_out(std::string_view utf8, const font& with, float wrap, float aligned);

const std::string& text_language();  // set by `set_text_language`

}  // namespace engine
