#include "game/minis/world/pet_book.hpp"

#include <algorithm>

#include "engine/stage.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/minis/world/book_entry.hpp"
#include "game/minis/world/page_gift.hpp"
#include "game/minis/world/world_data.hpp"

namespace {
std::string entry_name(std::size_t place) { return "mini_group_" + std::to_string(place + 1); }
}  // namespace

pet_book::pet_book() {
    set_background("images/minis/mini_bg.png", "images/minis/mini_bg_gradient.png");
    add_layer("pages");
    const engine::box screen = engine::screen::play_area();
    pages_ = add_item<page_turner>("page_buttons", *this, page_turner_params{
        .pages = int(world_data::pages().size()), .arrows_x = screen.width() / 2 - 30});
    pages_->y = screen.height() / 2 - 30;
    pages_->hear_swipes(*layer("background"));
    pages_->on_tap = [this](const engine::touch_event& e) { touch_page(e); };
    pages_->on_turn = [this] { draw_page(); };
    draw_page();
}

// The four stand in the middle of what arrows and tabs leave free of each quarter.
void pet_book::draw_page() {
    constexpr float arrow = 53, half_gift = 80;
    const engine::box screen = engine::screen::play_area();
    const float across = half_gift + (screen.width() / 2 - arrow - half_gift) / 2, down = (screen.height() - 2 * arrow) / 4;
    auto& page = add_item<game_object>("page", *layer("pages"));
    const auto& ids = world_data::pages()[std::size_t(pages_->page - 1)].mini_ids;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        auto& entry = page.add_item<book_entry>(entry_name(i), page, ids[i]);
        entry.x = (i % 2 ? across : -across) - 4, entry.y = (i / 2 ? down : -down) + 4;
    }
    page.add_item<page_gift>("gift", page, pages_->page).show(fullness());
}

float pet_book::fullness() const {
    const auto& ids = world_data::pages()[std::size_t(pages_->page - 1)].mini_ids;
    const float most = def_constants.mini_progress_ranges.back().to;
    float sum = 0;
    for (int id : ids) sum += std::min(float(lib_database::get_minis_qty(id)), most);
    return sum / (most * float(ids.size()));
}

void pet_book::turn_to(int mini_id) {
    const int page = world_data::page_of(mini_id);
    if (!page || page == pages_->page) return;
    pages_->show(page);
    draw_page();
}

void pet_book::celebrate(int mini_id) {
    const auto& ids = world_data::pages()[std::size_t(pages_->page - 1)].mini_ids;
    const auto found = std::ranges::find(ids, mini_id);
    if (found == ids.end()) return;
    item<game_object>("page")->item<book_entry>(entry_name(std::size_t(found - ids.begin())))->celebrate();
}

void pet_book::touch_page(const engine::touch_event& e) {
    auto& page = *item<game_object>("page");
    if (auto* gift = page.item<page_gift>("gift"); gift->touched({e.x, e.y})) return gift->touch_it();
    for (std::size_t i = 0; auto* entry = page.item<book_entry>(entry_name(i)); ++i)
        if (entry->touched({e.x, e.y})) return entry->offer_egg();
}
