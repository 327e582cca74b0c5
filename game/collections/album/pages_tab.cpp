#include "game/collections/album/pages_tab.hpp"

#include <algorithm>
#include <numeric>

#include "game/collections/album/album_shelf.hpp"
#include "game/collections/album/fish_offer.hpp"
#include "game/collections/album/page_puzzle.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/popups/tabs/page_turner.hpp"

using namespace album;
using namespace engine::easings;

namespace {

constexpr float puzzle_y = -19;
constexpr float icon_width = 63, icon_height = 55;

bool has_cards(const album_page& page) { return !get_page_pieces(page, piece_status::card).empty(); }

std::vector<int> characters_in_order() {
    std::vector<int> all(characters);
    std::iota(all.begin(), all.end(), 1);
    std::ranges::sort(all, {}, [](int c_id) { return character(c_id).sort_index; });
    return all;
}

album_page first_page_with_cards(int c_id) {
    for (int p_id = 1; p_id <= pages; ++p_id)
        if (has_cards({c_id, p_id})) return {c_id, p_id};
    return {c_id, 1};
}

album_page first_page_with_cards() {
    for (const int c_id : characters_in_order())
        if (const auto page = first_page_with_cards(c_id); has_cards(page)) return page;
    return {};
}

}  // namespace

pages_tab::pages_tab(album_game& game) : album_tab(game, "album") {
    for (const char* name : {"puzzle", "buttons", "scroll"}) add_layer(name);
    add_characters();
    add_page_turner();
}

void pages_tab::add_characters() {
    shelf_ = add_item<album_shelf>("shelf", *layer("scroll"), shelf_params{
        .height = 85, .touch_height = 60, .sound = "glasses_browse", .sound_step = 75});
    const float screen = 2 * half_screen().x, margin = std::max(10.f, (screen - characters * icon_width) / 2);
    float x = margin;
    for (const int c_id : characters_in_order()) {
        auto& icon = add_item<game_object>("menu_char_" + std::to_string(c_id), shelf_->row());
        icon.x = x + icon_width / 2, icon.y = 80;
        x += icon_width;
        auto& head = icon.add_item<engine::image>("head", icon, pictures + "characters/" + character(c_id).image,
                                                  icon_width, icon_height);
        head.anchor_y = 1;
        shelf_->listen(icon, [this, c_id] { choose_character(c_id); });
    }
    shelf_->set_row_width(x + margin);
}

void pages_tab::add_page_turner() {
    const float margin = half_screen().x - page_frame_width / 2;
    turner_ = add_item<page_turner>("page_turner", *layer("buttons"), page_turner_params{
        .pages = pages, .arrows_x = (page_frame_width + margin) / 2, .dots_y = page_frame_height / 2 - 2});
    turner_->y = puzzle_y + 10;
    turner_->on_turn = [this](int) { load_page({page_.c_id, turner_->page}, false); };
}

void pages_tab::on_show() {
    album_tab::on_show();
    sounds::play_sound("album_book");
    if (!puzzle_ || (!has_cards(page_) && has_unplaced_cards())) return load_page(first_page_with_cards(), false);
    puzzle_->enter();
    check_exclamation_marks();
    show_buttons(true, true);
}

void pages_tab::show_page(const album_page& page) { load_page(page, true); }

void pages_tab::choose_character(int c_id) {
    if (c_id == page_.c_id) return;
    sounds::play_sound(character(c_id).sound_id);
    load_page(first_page_with_cards(c_id), false);
}

void pages_tab::load_page(const album_page& page, bool no_trans) {
    page_ = page;
    set_background(character(page.c_id).bg_id);
    const auto on_select = [this](bool selected) {
        show_buttons(!selected, false);
        if (!selected) check_exclamation_marks(), scroll_to_waiting_cards();
    };
    const puzzle_events events{.on_card_select = on_select, .on_fish = [this] { on_fish(); }};
    puzzle_ = add_item<page_puzzle>("puzzle", *layer("puzzle"), page, events, no_trans);
    puzzle_->y = puzzle_y;
    show_buttons(true, true);
    show_characters(no_trans);
    turner_->show(page.p_id);
    check_exclamation_marks();
}

void pages_tab::on_fish() {
    const int fish = get_page_fish(page_);
    if (is_fish_owned(fish)) return game.show_fish(fish);
    fish_offer::show(fish, game, *this, [this] { puzzle_->mark_fish(true); });
}

void pages_tab::scroll_to_character(int c_id) { shelf_->scroll_to(item("menu_char_" + std::to_string(c_id))->x); }

void pages_tab::scroll_to_waiting_cards() {
    const bool here = has_cards(first_page_with_cards(page_.c_id));
    if (!here && has_unplaced_cards()) scroll_to_character(first_page_with_cards().c_id);
}

void pages_tab::show_characters(bool instant) {
    scroll_to_character(page_.c_id);
    for (int c_id = 1; c_id <= characters; ++c_id) {
        auto& icon = *item<game_object>("menu_char_" + std::to_string(c_id));
        const bool active = c_id == page_.c_id;
        const float scale = active ? 1.2f : 1;
        icon.create_transition("active", *icon.item("head"),
                               {.y = active ? -5.f : 0.f, .x_scale = scale, .y_scale = scale,
                                .time = instant ? 0. : 1000., .shape = out_elastic});
    }
}

void pages_tab::check_exclamation_marks() {
    const std::string exclamation = dirs_def::buttons + "exclamation_mark.png";
    for (int c_id = 1; c_id <= characters; ++c_id) {
        auto& icon = *item<game_object>("menu_char_" + std::to_string(c_id));
        icon.destroy_item("mark");
        if (!has_cards(first_page_with_cards(c_id))) continue;
        auto& mark = icon.add_item<engine::image>("mark", icon, exclamation, 16.f, 25.f);
        mark.x = icon_width / 2 - 3 - mark.w / 2, mark.y = 3 - mark.h / 2;
    }
    for (int p_id = 1; p_id <= pages; ++p_id) {
        const album_page page{page_.c_id, p_id};
        turner_->mark(p_id, has_cards(page)                            ? page_mark::waits
                            : is_page_full(page, piece_status::placed) ? page_mark::done
                                                                       : page_mark::none);
    }
}

void pages_tab::show_buttons(bool show, bool instant) {
    create_transition("buttons", *layer("buttons"),
                      {.alpha = show ? 1 : 0, .time = instant ? 0. : 250., .shape = out_sine});
}
