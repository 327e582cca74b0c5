/*
 * Lays out pets and a gift on sliding pages and keeps a newly raised pet uncounted until it is
 * celebrated. Counts, fullness and gift marks all go through raised(), which holds that pet back.
 * celebrate() releases it, then lets entry and gift move to the new values. Taps on a page go to
 * its gift first, then to its pets.
 */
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
const std::vector<int>& minis_of(int page) { return world_data::pages()[std::size_t(page - 1)].mini_ids; }
}  // namespace

pet_book::pet_book(int new_mini) : new_mini_(new_mini) {
    set_background("images/minis/mini_bg.png", "images/minis/mini_bg_gradient.png");
    pages_ = add_item<sliding_pages>("pages", *this, int(world_data::pages().size()),
                                     [this](game_object& page, int number) { draw_page(page, number); });
    pages_->on_tap = [this](const engine::touch_event& e) { touch_page({e.x, e.y}); };
    pages_->open(first_page());
    mark_gifts();
}

// A new pet owned 3 times counts as 2 until celebrate() clears new_mini_.
int pet_book::raised(int mini_id) const { return lib_database::get_minis_qty(mini_id) - (mini_id == new_mini_); }

float pet_book::fullness(int page) const {
    const float most = def_constants.mini_progress_ranges.back().to;
    float sum = 0;
    // Capped, so that one pet raised very often can't fill the share of another. If the last range
    // ended at 10, counts of 10, 12, 5 and 0 would give 25 / 40 = 0.625.
    for (int id : minis_of(page)) sum += std::min(float(raised(id)), most);
    return sum / (most * float(minis_of(page).size()));
}

// That of the pet that comes, or of a gift that waits.
int pet_book::first_page() const {
    // A new pet goes before waiting gifts. One without a page falls through to them, and then to
    // page 1.
    if (const int page = world_data::page_of(new_mini_)) return page;
    for (int page = 1; page <= int(world_data::pages().size()); ++page)
        if (gift_waits(page)) return page;
    return 1;
}

bool pet_book::gift_waits(int page) const {
    // Any status but true counts as unopened.
    return fullness(page) >= 1 && lib_database::get_mini_reward_status(page) != true;
}

void pet_book::mark_gifts() const {
    for (int page = 1; page <= int(world_data::pages().size()); ++page)
        pages_->mark(page, gift_waits(page) ? page_mark::waits : page_mark::none);
}

// The four stand in the middle of what arrows and tabs leave free of each quarter.
void pet_book::draw_page(game_object& page, int number) const {
    constexpr float arrow = 53, half_gift = 80;
    const engine::box screen = engine::screen::play_area();
    // On a play area of 480 by 320, across is 80 + 107 / 2 = 133.5 and down is 214 / 4 = 53.5.
    const float across = half_gift + (screen.width() / 2 - arrow - half_gift) / 2, down = (screen.height() - 2 * arrow) / 4;
    const std::vector<int>& minis = minis_of(number);
    for (std::size_t i = 0; i < minis.size(); ++i) {
        auto& entry = page.add_item<book_entry>(entry_name(i), page, minis[i]);
        // Odd places are on the right, and those from 2 on in the lower row: place 2 is lower
        // left.
        entry.x = (i % 2 ? across : -across) - 4, entry.y = (i / 2 ? down : -down) + 4;
        entry.show(raised(minis[i]));
    }
    auto& gift = page.add_item<page_gift>("gift", page, number);
    gift.show(fullness(number));
    gift.on_open = [this] { mark_gifts(); };
}

void pet_book::celebrate() {
    // Cleared first, because raised() and fullness() below must include the pet.
    const int mini_id = std::exchange(new_mini_, 0), number = pages_->number();
    // A pet that isn't on the open page gives the place after the last, whose entry doesn't exist,
    // and nothing is animated.
    const auto place = std::ranges::find(minis_of(number), mini_id) - minis_of(number).begin();
    auto* entry = pages_->page().item<book_entry>(entry_name(std::size_t(place)));
    if (!entry) return;
    entry->celebrate(raised(mini_id));
    pages_->page().item<page_gift>("gift")->fill(fullness(number));
    mark_gifts();
}

void pet_book::touch_page(engine::point content) {
    game_object& page = pages_->page();
    if (auto* gift = page.item<page_gift>("gift"); gift->touched(content)) return gift->touch_it();
    // Ends at the first name that the page doesn't have.
    for (std::size_t i = 0; auto* entry = page.item<book_entry>(entry_name(i)); ++i)
        if (entry->touched(content)) return entry->offer_egg();
}
