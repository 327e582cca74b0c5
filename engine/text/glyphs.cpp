/*
 * Draws glyphs with FreeType as coverage bitmaps, packs them on texture pages and remembers each
 * picture by face, glyph, size, shift and rim. For what isn't known yet, make_picture() renders
 * the outline and put_on_page() finds it a place. Regions point into the pages, so
 * release_old_glyphs() drops pages and pictures together, and no reference from find_glyph() may
 * be kept beyond that.
 */
#include "engine/text/glyphs.hpp"

#include <GLES3/gl3.h>
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <tuple>
#include <vector>

#include "engine/render/texture.hpp"

namespace engine {

namespace {

constexpr int page_size = 1024, most_pages = 12;

// Filled in rows from the top.
class glyph_page : public texture {
public:
    glyph_page() : texture(page_size, page_size) {}

    // Answers false when there is no room left.
    bool add(const FT_Bitmap& bitmap, texture_region& place) {
        const int width = int(bitmap.width), height = int(bitmap.rows);
        // With x_ at 1000, a bitmap 30 wide would need 1031 pixels, so it starts a new row below
        // the tallest of this one. The free pixel between bitmaps keeps the edge of one from
        // showing its neighbour.
        if (x_ + width + 1 > page_size) x_ = 1, y_ += row_ + 1, row_ = 0;
        if (y_ + height + 1 > page_size) return false;
        glBindTexture(GL_TEXTURE_2D, id());
        glPixelStorei(GL_UNPACK_ROW_LENGTH, bitmap.pitch);
        glTexSubImage2D(GL_TEXTURE_2D, 0, x_, y_, width, height, GL_RED, GL_UNSIGNED_BYTE, bitmap.buffer);
        glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
        constexpr float size = page_size;
        place = {this, x_ / size, y_ / size, (x_ + width) / size, (y_ + height) / size, float(width), float(height)};
        x_ += width + 1;
        row_ = std::max(row_, height);
        return true;
    }

private:
    void load() override {
        std::vector<std::uint8_t> empty(page_size * page_size);
        make(kind::coverage, empty.data());
    }
    int x_ = 1, y_ = 1, row_ = 0;
};

struct glyph_store {
    std::vector<std::unique_ptr<glyph_page>> pages;
    std::map<std::tuple<const font_face*, unsigned, int, int, float>, glyph_picture> pictures;
};

glyph_store& store() {
    static glyph_store instance;
    return instance;
}

texture_region put_on_page(const FT_Bitmap& bitmap) {
    auto& pages = store().pages;
    texture_region place;
    if (pages.empty() || !pages.back()->add(bitmap, place)) {
        pages.push_back(std::make_unique<glyph_page>());
        // An empty page has room, since make_picture() sends only bitmaps under 512 pixels either
        // way.
        pages.back()->add(bitmap, place);
    }
    return place;
}

// Replaces the glyph by one whose outline is moved outwards by half the stroke's width, with round corners.
void thicken(FT_Glyph& glyph, float width) {
    FT_Stroker stroker;
    FT_Stroker_New(glyph->library, &stroker);
    FT_Stroker_Set(stroker, FT_Fixed(width / 2 * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    FT_Stroker_Done(stroker);
}

glyph_picture make_picture(const font_face& face, unsigned number, float pixels, int shift, float rim) {
    glyph_picture made;
    if (!face.outlines) return made;
    // At 72 dpi a point is a pixel, counted in 64ths. For 20 pixels and a face scaled by 1.25 the
    // em becomes 25.
    FT_Set_Char_Size(face.outlines, FT_F26Dot6(pixels * 64 * face.outlines->units_per_EM / face.units), 0, 72, 72);
    if (FT_Load_Glyph(face.outlines, number, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return made;
    FT_Glyph glyph;
    if (FT_Get_Glyph(face.outlines->glyph, &glyph) != 0) return made;
    // Half the stroke goes outwards, so the rim counts twice: 0.1 at 20 pixels gives a stroke of 4
    // and a rim of 2.
    if (const float stroke = face.thicker + 2 * rim; stroke > 0) thicken(glyph, stroke * pixels);
    // Also in 64ths: a shift of 3 is 48, three quarters of a pixel.
    FT_Vector origin = {shift * 16, 0};
    // On success the bitmap takes the place of the outline, which is freed; FT_Done_Glyph below
    // frees whichever is there.
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &origin, true) == 0) {
        const auto& [root, left, top, bitmap] = *reinterpret_cast<FT_BitmapGlyph>(glyph);
        made = {{}, float(left), -float(top), float(bitmap.width), float(bitmap.rows)};
        if (bitmap.width > 0 && bitmap.width < page_size / 2 && bitmap.rows < page_size / 2)
            made.region = put_on_page(bitmap);
    }
    FT_Done_Glyph(glyph);
    return made;
}

}  // namespace

const glyph_picture& find_glyph(const font_face& face, unsigned glyph, float pixels, int shift, float rim) {
    auto& known = store().pictures;
    // 20 and 20.004 pixels both give 1280 and share one picture.
    const std::tuple key = {&face, glyph, int(std::lround(pixels * 64)), shift, rim};
    const auto found = known.find(key);
    return found != known.end() ? found->second : known[key] = make_picture(face, glyph, pixels, shift, rim);
}

void release_old_glyphs() {
    if (store().pages.size() > most_pages) store() = {};
}

}  // namespace engine
