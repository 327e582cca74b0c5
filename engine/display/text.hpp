// Text in any script of the game's languages: shaped, right to left where it must, falling back from font to font.
// `font` is a name of the game's font table; the empty one is the game's own face.
#pragma once

#include <memory>
#include <string>

#include "engine/display/display_object.hpp"
#include "engine/display/effect.hpp"

namespace engine {

struct text_layout;

enum class text_align { left, centre, right };

struct text_style {
    std::string font = {};
    float size = 16;
    colour tint = {};
    float wrap = 0;                            // width in points at which lines break; 0: never
    text_align align = text_align::centre;
    float rim = 0;                             // the width of a contour around the letters, in sizes
    colour rim_tint = {};
};

class text : public display_object {
public:
    text(std::string content, text_style style);

    float anchor_x = 0.5f, anchor_y = 0.5f;
    blend_mode blend = blend_mode::normal;
    engine::effect effect;

    void set(std::string content);
    const std::string& content() const { return content_; }
    void set_tint(colour tint) { style_.tint = tint; }
    void set_size(float size);
    const text_style& style() const { return style_; }
    void fit(float max_width);                 // scales down, never up

    box bounds() const override;               // measured width, or that of `wrap`; lines of the font's height
    void draw(painter& to) override;
    const char* kind() const override { return "text"; }

private:
    std::string content_;
    text_style style_;
    mutable std::shared_ptr<const text_layout> layout_;
    const text_layout& layout() const;
    void draw_letters(painter& to, float pixels, bool resting, float rim, colour tint) const;

    transform drawn_at_;                       // when it was last drawn
};

// Of all texts laid out from now on, as "ja": it decides between the forms of a letter that several languages share.
void set_text_language(std::string code);

std::string upper_case(std::string_view utf8);  // of every script that has cases, as the text language does it

}  // namespace engine
