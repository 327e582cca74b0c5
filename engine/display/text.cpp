/*
 * Lays a text out when it is first needed and draws it from pictures of its glyphs. The layout is
 * measured in font sizes, so it outlasts a change of size unless lines wrap; `set` and `set_size`
 * drop it and `layout` makes it anew. `draw` picks the glyph size by how the text has moved since
 * its last drawing, and `draw_letters` places the glyphs, first for a rim, then for the letters
 * above it.
 */
#include "engine/display/text.hpp"

#include <unicase.h>

#include <cmath>
#include <cstdlib>

#include "engine/render/painter.hpp"
#include "engine/text/glyphs.hpp"
#include "engine/text/layout.hpp"

namespace engine {

text::text(std::string content, text_style style) : content_(std::move(content)), style_(std::move(style)) {}

void text::set(std::string content) {
    if (content == content_) return;
    content_ = std::move(content);
    layout_.reset();
}

void text::set_size(float size) {
    if (style_.wrap > 0) layout_.reset();
    style_.size = size;
}

void text::fit(float max_width) {
    const float width = bounds().width();
    // `bounds` leaves the scale out, so calling this again is no problem: 300 wide in 200 gives
    // 2/3, and a shorter content later goes back to 1.
    set_scale(width > max_width ? max_width / width : 1);
}

const text_layout& text::layout() const {
    if (!layout_) {
        const float aligned = style_.align == text_align::left ? 0 : style_.align == text_align::right ? 1 : 0.5f;
        layout_ = std::make_shared<text_layout>(
            lay_out(content_, find_font(style_.font), style_.wrap / style_.size, aligned));
    }
    return *layout_;
}

box text::bounds() const {
    const float width = layout().width * style_.size, height = layout().height * style_.size;
    return {-anchor_x * width, -anchor_y * height, (1 - anchor_x) * width, (1 - anchor_y) * height};
}

// A text at rest stands on whole pixels; when it moves, it glides between them. While it grows or shrinks, it shares
// the glyphs of a few sizes instead of having new ones made for every drawing.
void text::draw(painter& to) {
    // Without an earlier place to compare with, the text counts as unmoved.
    const transform &place = to.place(), before = to.still || drawn_at_ == transform{} ? place : drawn_at_;
    const bool resting = place == before && place.b == 0 && place.c == 0 && place.a == place.d;
    const bool growing = std::abs(place.determinant() / before.determinant() - 1) > 1e-4f;
    if (!to.still) drawn_at_ = place;

    float pixels = style_.size * to.pixels_per_point();
    // Rounds up to the next quarter of a doubling: 20 pixels become 2^4.5, about 22.6.
    if (growing) pixels = std::exp2(std::ceil(std::log2(pixels) * 4) / 4);
    if (pixels < 1) return;
    pixels = std::min(pixels, 400.f);
    if (style_.rim > 0) draw_letters(to, pixels, resting, style_.rim, style_.rim_tint);
    draw_letters(to, pixels, resting, 0, style_.tint);
}

void text::draw_letters(painter& to, float pixels, bool resting, float rim, colour tint) const {
    const box all = bounds();
    const transform& place = to.place();
    const float points = style_.size / pixels;  // of one pixel of the glyphs
    const paint with = {tint, blend, &effect};
    for (const auto& [face, number, x, y] : layout().glyphs) {
        point at = {all.x_min + x * style_.size, all.y_min + y * style_.size};
        int shift = 0;
        if (resting) {
            const point exact = place(at);
            // In quarters of a pixel: 10.3 gives 41, so the glyph made for shift 1 stands at pixel
            // 10. -0.3 gives -1, which the added 4 turns into shift 3 at pixel -1.
            const float quarters = std::floor(exact.x * 4 + 0.5f);
            shift = int(std::fmod(quarters, 4.f) + 4) % 4;
            at.x += (std::floor(quarters / 4) - exact.x) / place.a;
            at.y += (std::round(exact.y) - exact.y) / place.d;
        }
        const auto& picture = find_glyph(*face, number, pixels, shift, rim);
        if (!picture.region.page) continue;
        const float left = at.x + picture.left * points, top = at.y + picture.top * points;
        to.draw(&picture.region, box{left, top, left + picture.width * points, top + picture.height * points}, with);
    }
}

std::string upper_case(std::string_view utf8) {
    std::size_t length = 0;
    // Given no buffer, the library allocates the result, which must be freed here and may differ
    // in length. If it fails, the text comes back unchanged.
    std::uint8_t* made = u8_toupper(reinterpret_cast<const std::uint8_t*>(utf8.data()), utf8.size(),
                                    text_language().substr(0, 2).c_str(), nullptr, nullptr, &length);
    std::string result = made ? std::string(reinterpret_cast<char*>(made), length) : std::string(utf8);
    std::free(made);
    return result;
}

}  // namespace engine
