/*
 * Assembles the album's shared pictures from layers and masks. A tile is the whole page picture
 * seen through the mask of one shape, and a card shows such a tile over a preview of its
 * surroundings. Both place the page by the same `album::shape`, which is why tile and preview line
 * up.
 */
#include "game/collections/album/album_widgets.hpp"

#include "game/display/turning_shine.hpp"

using engine::image;

namespace {

constexpr float card_width = 117, card_height = 154;
constexpr float on_card = 0.9f;              // a page's scale there

std::string of_shape(int t_id, const char* part) {
    return album::pictures + "puzzle/puzzle" + std::to_string(t_id) + part + ".png";
}

std::string page_picture(const album::album_page& page) { return album::page_picture(page.c_id, page.p_id); }

}  // namespace

shine::shine(float scale) {
    add<turning_shine>(179 * scale);
}

void shine::grow(double ms) {
    // The size was settled in the constructor, so growth ends at a scale of 1 whatever `scale`
    // was.
    set_scale(0.25f);
    create_transition("grow", *this, {.x_scale = 1, .y_scale = 1, .time = ms, .shape = engine::easings::out_sine});
}

piece_tile::piece_tile(const album::album_piece& piece) : piece(piece) {
    const auto& shape = album::shape(piece.t_id);
    auto& back = add_layer("back");
    back.mask.picture = of_shape(piece.t_id, "_mask");
    auto& page = back.add<image>(page_picture(piece), album::page_size().x, album::page_size().y);
    // Moves the page against the shape's place, so that the piece lies at the origin: a shape at
    // (60, -60) puts the page at (-60, 60).
    page.x = -shape.x, page.y = -shape.y;
    auto& front = add_layer("front");
    auto& highlight = front.add<image>(of_shape(piece.t_id, "_highlight"), shape.width, shape.height);
    highlight.alpha = 0.4f, highlight.blend = engine::blend_mode::add;
    front.add<image>(of_shape(piece.t_id, "_shadow"), shape.width, shape.height);
}

piece_card::piece_card(const album::album_piece& piece) : piece(piece) {
    const std::string cards = album::pictures + "cards/";
    auto& bg = add_layer("bg");
    auto& shadow = bg.add<image>(cards + "puzzle_card.png", card_width, card_height);
    shadow.x = -0.5f, shadow.y = -0.5f, shadow.alpha = 0.25f, shadow.tint = {0, 0, 0};
    bg.add<image>(cards + "puzzle_card.png", card_width, card_height);
    auto& icon = bg.add<image>(cards + album::character(piece.c_id).card_icon, 32.f, 29.f);
    icon.x = 40, icon.y = -58;
    add_preview(add_layer("preview"));
    // The same scale as the preview's pages, or the tile wouldn't fit the place left for it.
    add_item<piece_tile>("tile", add_layer("tile"), piece).set_scale(on_card);
}

// The page around the piece, whose own place is empty. Beyond the page's edge its picture goes on mirrored.
void piece_card::add_preview(engine::group& preview) {
    preview.mask.picture = album::pictures + "cards/puzzle_card_mask.png";
    const auto& shape = album::shape(piece.t_id);
    const auto size = album::page_size();
    auto& pages = preview.add<engine::group>();
    pages.set_scale(on_card);
    // Piece 6 gives column 1 and row 0: the right edge, halfway down.
    const int column = (piece.t_id - 1) % 3 - 1, row = (piece.t_id - 1) / 3 - 1;  // -1 to 1
    // A corner piece gets four pictures, one at the middle of an edge two, and the central one
    // just the page itself.
    for (const int across : column ? std::vector{0, column} : std::vector{0})
        for (const int down : row ? std::vector{0, row} : std::vector{0}) {
            auto& page = pages.add<image>(page_picture(piece), size.x, size.y);
            page.x = float(across) * size.x - shape.x, page.y = float(down) * size.y - shape.y;
            // Flipping a neighbour makes its picture meet the page's at their common edge without
            // a break.
            page.x_scale = across ? -1 : 1, page.y_scale = down ? -1 : 1;
        }
    // Added after the pages, so it covers the piece's picture there; the mask cuts it to the
    // piece's shape.
    auto& place = pages.add<engine::rectangle>(150.f, 150.f);
    place.tint = album::character(piece.c_id).bg_color;
    place.mask.picture = of_shape(piece.t_id, "_mask");
}

void piece_card::set_anchors(float anchor_x, float anchor_y) {
    // The layers move, not the card, so the card turns and scales about the anchor. For (0.5, 1)
    // they rise by 77, and the middle of the lower edge becomes the pivot.
    for (auto& [name, layer] : layers)
        layer->x = -card_width * (anchor_x - 0.5f), layer->y = -card_height * (anchor_y - 0.5f);
}
