#include "game/collections/album/page_puzzle.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/collections/album/card_stack.hpp"
#include "game/collections/album/dragging.hpp"
#include "game/collections/def_fish.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/popups/lib_popups.hpp"

using namespace engine::easings;
using engine::image;

namespace {

engine::point place_of(const piece_tile& tile) {
    const auto& shape = album::shape(tile.piece.t_id);
    return {shape.x, shape.y};
}

std::string name_of(const piece_tile& tile) { return "piece_" + std::to_string(tile.piece.t_id); }

void log_finished(const album::album_page& page) {
    utils::logEvent("album_puzzle_finished",
                    {{"puzzle", album::character(page.c_id).name + " " + std::to_string(page.p_id)},
                     {"puzzle_count", std::to_string(album::count_full_pages()) + " puzzles"}});
    if (!album::is_album_finished()) return;
    const auto days = [](std::int64_t since) { return std::lround(double(engine::clock::calendar() - since) / 86400); };
    utils::logEvent("album_whole_finished",
                    {{"finished", 1},
                     {"in_days", session.first_run ? std::to_string(days(*session.first_run)) + " days" : "no data"}});
}

}  // namespace

page_puzzle::page_puzzle(const album::album_page& page, puzzle_events events, bool no_trans)
    : page(page), events_(std::move(events)), is_finished_(album::is_page_full(page, album::piece_status::placed)) {
    for (const char* name : {"back", "full", "middle", "front", "cards", "drag"}) add_layer(name);
    layer("middle")->x = -0.5f, layer("middle")->y = -1;
    add_frame();
    add_fish();
    load_tiles();
    if (is_finished_ && !no_trans) sounds::play_sound("album_book");
    no_trans ? deal_cards() : enter();
}

void page_puzzle::add_frame() {
    const auto add = [this](const char* name, const char* layer, const char* file) -> image& {
        return add_item<image>(name, *this->layer(layer), album::pictures + file, page_frame_width, page_frame_height);
    };
    add("shadow", "back", "album_puzzle_shadow.png");
    add("bg", "back", "album_puzzle_under_frame.png").tint = album::character(page.c_id).bg_color;
    add("frame", "front", "album_puzzle_frame.png");
}

void page_puzzle::add_fish() {
    const int id = album::get_page_fish(page);
    const auto& icon = def_fish::find(id)->album_icon_small;
    const std::string file = album::pictures + "fish/" + icon.image;
    auto& fish = add_item<image>("fish", *layer("back"), file, icon.width, icon.height);
    fish.x = page_frame_width / 2 + 10 + icon.width / 2, fish.y = (page_frame_height - icon.height) / 2;
    fish.touch = [this, &fish](const engine::touch_event& e) {
        if (is_held(e) && is_tap(e)) lib_popups::bounce(fish, [this] { if (shown()) events_.on_fish(); });
        return true;
    };
    mark_fish(album::is_fish_owned(id));
}

void page_puzzle::mark_fish(bool flag) {
    if (!flag) return destroy_item("fish_checkmark");
    auto& tick = add_item<image>("fish_checkmark", *layer("back"), "images/ui/small_tick.png", 30.f, 25.f);
    tick.x = page_frame_width / 2 + 10, tick.y = page_frame_height / 2;
}

// The whole picture, also under an unfinished jigsaw: there it only flashes up.
void page_puzzle::load_full_image(float alpha) {
    const auto size = album::page_size();
    const std::string file = album::page_picture(page.c_id, page.p_id);
    auto& whole = add_item<image>("full_image", *layer("full"), file, size.x, size.y);
    whole.mask.picture = album::pictures + "album_puzzle_mask.png";
    whole.alpha = alpha;
}

void page_puzzle::load_full_image_frame() {
    for (const char* part : {"_black", "_overlay"}) {
        const std::string file = album::pictures + "album_puzzle_frame" + part + ".png";
        auto& made = add_item<image>(std::string("full_image_frame") + part, *layer("full"), file, page_frame_width,
                                     page_frame_height);
        if (part == std::string_view("_overlay")) made.blend = engine::blend_mode::add, made.alpha = 0.4f;
    }
}

void page_puzzle::load_tiles() {
    load_full_image(is_finished_ ? 1 : 0);
    if (is_finished_) return load_full_image_frame();
    for (const int t_id : album::get_page_pieces(page, album::piece_status::placed)) {
        const album::album_piece piece{page, t_id};
        auto& tile = add_item<piece_tile>("piece_" + std::to_string(t_id), *layer("middle"), piece);
        tile.x = place_of(tile).x, tile.y = place_of(tile).y;
        listen(tile);
    }
}

void page_puzzle::enter() {
    if (!is_finished_) fly_in();
    deal_cards();
}

void page_puzzle::deal_cards() {
    const auto screen = engine::screen::play_area();
    add_item<card_stack>("card_stack", *layer("cards"), page, card_stack_params{
        .place = {70 - screen.width() / 2, screen.height() / 2 - 20},
        .selected_place = {(screen.width() - page_frame_width) / 4 - screen.width() / 2, 0},
        .drag_layer = *layer("drag"),
        .place_of = [this](const piece_tile& tile) { return layer("middle")->to_content(place_of(tile)); },
        .on_drop = [this](piece_tile& tile) { return drop_new_tile(tile); },
        .on_select = [this](bool selected) { events_.on_card_select(selected); }});
}

void page_puzzle::fly_in() {
    bool any = false;
    for (auto& child : layer("middle")->children()) {
        auto& tile = dynamic_cast<piece_tile&>(*child);
        const auto place = place_of(tile);
        tile.x = 3 * place.x, tile.y = 3 * place.y, tile.rotation = 0;
        tile.touchable = false;
        const auto arrived = [&tile] { tile.rotation = 0, tile.touchable = true; };
        tile.create_transition("fly", tile, {.x = place.x, .y = place.y, .rotation = 360, .time = 250,
                                             .shape = out_sine, .on_complete = arrived});
        any = true;
    }
    if (any) sounds::play_sound("album_book_navigate");
}

// The pieces give way to the whole picture; one that is still in the player's hand follows when it has settled.
void page_puzzle::leave() {
    sounds::play_sound("album_cards");
    for (auto& child : layer("middle")->children()) fly_out(dynamic_cast<piece_tile&>(*child));
}

void page_puzzle::fly_out(piece_tile& tile) {
    const int column = (tile.piece.t_id - 1) % 3 - 1, row = (tile.piece.t_id - 1) / 3 - 1;
    tile.touchable = false;
    tile.create_transition("fly", tile, {.x = tile.x + 5 * float(column), .y = tile.y + 5 * float(row), .alpha = 0,
                                         .time = 500, .shape = out_sine,
                                         .on_complete = [this, &tile] { destroy_item(name_of(tile)); }});
}

void page_puzzle::listen(piece_tile& tile) {
    const auto pick_up = [] { sounds::play_sound("album_puzzle_pickup"); };
    album::make_draggable(tile, {*layer("drag"), pick_up, [this, &tile](bool) { settle(tile); }});
}

void page_puzzle::settle(piece_tile& tile, std::function<void()> then) {
    sounds::play_sound("album_puzzle_letgo");
    tile.touchable = false;
    auto& middle = *layer("middle");
    const auto place = place_of(tile), to = tile.parent()->to_local(middle.to_content(place));
    const auto arrived = [this, &tile, &middle, place, then = std::move(then)] {
        middle.insert(tile);
        tile.x = place.x, tile.y = place.y;
        tile.touchable = true;
        sounds::play_sound("album_puzzle_place");
        if (is_finished_) fly_out(tile);
        else if (then) then();
    };
    tile.cancel_transition("scale");
    tile.create_transition("fly", tile, {.x = to.x, .y = to.y, .rotation = 0, .x_scale = 1, .y_scale = 1, .time = 250,
                                         .shape = out_sine, .on_complete = arrived});
}

// Booked at once, shown when the piece has settled.
bool page_puzzle::drop_new_tile(piece_tile& tile) {
    constexpr float near = 30;
    const auto place = layer("middle")->to_content(place_of(tile)), at = tile.to_content({});
    if (std::hypot(at.x - place.x, at.y - place.y) >= near) return false;
    items[name_of(tile)] = tile;
    const bool finished = album::place_piece(tile.piece);
    if (finished) log_finished(page);
    listen(tile);
    settle(tile, [this, finished] {
        if (finished) on_puzzle_finished();
        else flash(false);
    });
    return true;
}

void page_puzzle::on_puzzle_finished() {
    is_finished_ = true;
    leave();
    flash(true);
    load_full_image_frame();
    mark_fish(true);
}

void page_puzzle::flash(bool finished) {
    auto& whole = *item<image>("full_image");
    cancel_transition("exposure");
    whole.effect = engine::effect("filter.exposure");
    whole.effect.set("exposure", 2);
    create_transition("exposure", whole, {.numbers = {{whole.effect.value("exposure"), 0}},
                                          .time = finished ? 1500. : 500., .shape = out_sine,
                                          .on_complete = [&whole] { whole.effect = {}; }});
    whole.alpha = 1;
    if (finished) cancel_transition("flash");
    else create_transition("flash", whole, {.alpha = 0, .time = 1000, .shape = out_sine});
    album::refresh_tab_marks();
}
