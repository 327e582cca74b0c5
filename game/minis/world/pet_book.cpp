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

pet_book::pet_book(int new_mini) : new_mini_(new_mini) {
    set_background("images/minis/mini_bg.png", "images/minis/mini_bg_gradient.png");
    add_layer("pages");
    const engine::box screen = engine::screen::play_area();
    pages_ = add_item<page_turner>("page_buttons", *this, page_turner_params{
        .pages = int(world_data::pages().size()), .arrows_x = screen.width() / 2 - 30});
    pages_->y = screen.height() / 2 - 30;
    pages_->hear_swipes(*layer("background"));
    pages_->on_tap = [this](const engine::touch_event& e) { touch_page(e); };
    pages_->on_turn = [this] { draw_page(); };
    if (const int page = world_data::page_of(new_mini)) pages_->show(page);
    draw_page();
}

const std::vector<int>& pet_book::minis() const { return world_data::pages()[std::size_t(pages_->page - 1)].mini_ids; }
int pet_book::raised(int mini_id) const { return lib_database::get_minis_qty(mini_id) - (mini_id == new_mini_); }

float pet_book::fullness() const {
    const float most = def_constants.mini_progress_ranges.back().to;
    float sum = 0;
    for (int id : minis()) sum += std::min(float(raised(id)), most);
    return sum / (most * float(minis().size()));
}

// The four stand in the middle of what arrows and tabs leave free of each quarter.
void pet_book::draw_page() {
    constexpr float arrow = 53, half_gift = 80;
    const engine::box screen = engine::screen::play_area();
    const float across = half_gift + (screen.width() / 2 - arrow - half_gift) / 2, down = (screen.height() - 2 * arrow) / 4;
    auto& page = add_item<game_object>("page", *layer("pages"));
    for (std::size_t i = 0; i < minis().size(); ++i) {
        auto& entry = page.add_item<book_entry>(entry_name(i), page, minis()[i]);
        entry.x = (i % 2 ? across : -across) - 4, entry.y = (i / 2 ? down : -down) + 4;
        entry.show(raised(minis()[i]));
    }
    page.add_item<page_gift>("gift", page, pages_->page).show(fullness());
}

void pet_book::celebrate() {
    const int mini_id = std::exchange(new_mini_, 0);
    const auto place = std::ranges::find(minis(), mini_id) - minis().begin();
    auto& page = *item<game_object>("page");
    auto* entry = page.item<book_entry>(entry_name(std::size_t(place)));
    if (!entry) return;
    entry->celebrate(raised(mini_id));
    page.item<page_gift>("gift")->fill(fullness());
}

void pet_book::touch_page(const engine::touch_event& e) {
    auto& page = *item<game_object>("page");
    if (auto* gift = page.item<page_gift>("gift"); gift->touched({e.x, e.y})) return gift->touch_it();
    for (std::size_t i = 0; auto* entry = page.item<book_entry>(entry_name(i)); ++i)
        if (entry->touched({e.x, e.y})) return entry->offer_egg();
}
