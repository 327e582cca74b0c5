// The faces of data/fonts.json, and which of them a font's name stands for.
// What the first face of a font can't write is taken from the next that can.
#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb.h>

#include <string_view>
#include <vector>

#include "engine/events.hpp"

namespace engine {

class font_face {
public:
    explicit font_face(const json& entry);
    ~font_face();
    font_face(const font_face&) = delete;

    bool writes(char32_t character) const;

    FT_Face outlines = nullptr;   // null: the file is missing, which was reported
    hb_font_t* shapes = nullptr;  // in units of the face
    float units = 1000;           // of a letter of size 1
    float ascent = 1, descent = 0.25f;  // the same for every line of the font, in sizes
    float thicker = 0;            // width of the stroke around its outlines, in sizes
    float digits = 0;             // what each digit takes, in sizes: a number stands still while it counts; 0: its own
};

using font = std::vector<font_face*>;  // never empty

// An unknown name is reported once and gives the game's own font.
const font& find_font(std::string_view name);

}  // namespace engine
