/*
 * Lays the games out as a ring of pages moved by a single number, position_. Drags change it
 * directly, arrows and released touches through a transition, and place_pages then derives from it
 * where each page stands and which dot is lit. report_view runs when a page has come to rest.
 * position_ isn't brought back into the range of the list, so code that needs an index has to go
 * through middle().
 */
#include "game/services/promotion/crosspromo_pager.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/saved_image.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils.hpp"
#include "game/services/promotion/press.hpp"
#include "game/services/promotion/store_page.hpp"

namespace {

constexpr dirs_def::folder folder{"images/cross_icon/"};
constexpr float dot_distance = 15;

}  // namespace

crosspromo_pager::crosspromo_pager(std::vector<crosspromo_creative> games, std::string_view sku, bool by_itself)
    : full_screen_view("crosspromo_pager"), games_(std::move(games)), by_itself_(by_itself) {
    // Clipped to the play area, since neighbouring pages stand a whole width to the side.
    auto& window = add_group("middle", "middle");
    window.clip_size = {area.width(), area.height()};
    window.touch = [this](const engine::touch_event& e) { return on_touch(e); };
    for (std::size_t i = 0; i < games_.size(); ++i) add_page(i);
    const auto start = std::ranges::find(games_, sku, &crosspromo_creative::app_sku);
    if (start != games_.end()) position_ = float(start - games_.begin());

    // Made after the pages, and apart from the window that holds them, so arrows, dots and sticker
    // stay put while pages move.
    auto& front = add_layer("front");
    if (games_.size() > 1) {
        add_arrow("arrow_left", -1);
        add_arrow("arrow_right", 1);
        add_dots();
    }
    auto& sticker = add_item<engine::image>("ad", front, folder + "xp_ad_sticker.png", 45.f, 31.f);
    sticker.anchor_x = 0, sticker.anchor_y = 1;
    sticker.x = area.x_min + utils::get_safe_offset() + 4, sticker.y = area.y_max - 3;
    add_cross([this] { close(); });

    // Needs the pages and dots made above; before this call the pages all stand in the middle.
    place_pages();
    report_view();
    fade_in();
}

void crosspromo_pager::add_page(std::size_t index) {
    const auto& game = games_[index];
    auto& page = add_item<game_object>("creative_" + std::to_string(index + 1), *groups["middle"]);
    auto& cover = page.add_item<engine::rectangle>("bg", page, area.width(), area.height());
    cover.tint = {0, 0, 0};
    const auto& picture = game.image_landscape;
    page.add_item<engine::saved_image>("creative", page,
                                       downloaded_pictures::content_of(picture.address()), picture.width, picture.height);
    add_download_button(page, game);
    // Same order as games_: one index serves for page, game and dot.
    pages_.push_back(page);
}

void crosspromo_pager::add_download_button(game_object& page, const crosspromo_creative& game) {
    auto& button = page.add_item<engine::group>("download_button", page);
    button.x = area.x_max - 104, button.y = area.y_max - 35.8f;
    auto& face = button.add<engine::image>(folder + "xp_download_now_red.png", 180.f, 56.f);
    page.create_transition("bounce_download", button, {.x_scale = 1.1f, .y_scale = 1.1f, .time = 1500,
                                                       .shape = engine::easings::continuous_loop, .iterations = 0});
    // The game is copied into the action, which therefore doesn't depend on the reference passed
    // in.
    answer_presses(face, {.enabled = enabled, .action = [game] {
        utils::logEvent("crosspromo_creative_touched", {{"app_name", game.app_name}});
        if (!game.app_url.empty()) open_store_page(game.app_url);
    }, .counts = by_itself_ ? was_aimed_at : is_meant});
}

void crosspromo_pager::add_arrow(const char* name, int direction) {
    auto& arrow = add_item<engine::image>(name, *layers["front"], folder + "xp_arrow.png", 30.f, 35.f);
    arrow.x = float(direction) * (area.x_max - 20 - utils::get_safe_offset());
    // A scale of -1 mirrors the one arrow picture for the left side; the bounce is told the
    // direction as well, so that the arrow keeps facing its way.
    arrow.x_scale = float(direction);
    answer_presses(arrow, {.enabled = enabled, .action = [this, direction] { turn(direction); },
                           .bounce = {.times = {80, 70, 60}, .scales = {0.9f, 1.1f, 1}, .flipped = float(direction)},
                           .at_once = true});
}

void crosspromo_pager::add_dots() {
    auto& dots = add_item<game_object>("dots", *layers["front"]);
    dots.y = area.y_max - 10;
    // Both pictures of a dot share one spot, and place_pages shows one of the two. The row is
    // centred on 0: three games give -15, 0 and 15.
    for (std::size_t i = 0; i < games_.size(); ++i)
        for (const bool lit : {false, true}) {
            const std::string name = (lit ? "dot_on_" : "dot_off_") + std::to_string(i + 1);
            dots.add_item<engine::image>(name, dots, folder + (lit ? "xp_spot_full.png" : "xp_spot_empty.png"), 10.f, 10.f).x =
                (float(i) - float(games_.size() - 1) / 2) * dot_distance;
        }
}

// In C++ the remainder of a negative number is negative, so count is added before the second one:
// with 4 games, -1 gives 3 and 5 gives 1. An empty list would divide by zero; callers rule that
// out first.
std::size_t crosspromo_pager::middle() const {
    const int count = int(games_.size()), nearest = int(std::lround(position_));
    return std::size_t((nearest % count + count) % count);
}

// Each page stands where the way to it is shortest, so the last one is the left neighbour of the first.
void crosspromo_pager::place_pages() {
    for (std::size_t i = 0; i < pages_.size(); ++i) {
        // remainder gives the signed distance to the nearest copy of the page. With 5 pages at
        // position 0, page 4 is at -1, just left; at position 4.75, page 0 is at 0.25, a quarter
        // of a width to the right.
        const float away = std::remainder(float(i) - position_, float(pages_.size()));
        pages_[i]->x = away * area.width();
        // At rest one page is visible, on the way between two pages both are.
        pages_[i]->visible = std::abs(away) < 1;
    }
    if (auto* const dots = item<game_object>("dots"))
        for (std::size_t i = 0; i < pages_.size(); ++i) {
            dots->item("dot_on_" + std::to_string(i + 1))->visible = i == middle();
            dots->item("dot_off_" + std::to_string(i + 1))->visible = i != middle();
        }
}

void crosspromo_pager::report_view() {
    // Keeps a page from being reported twice in a row, as when a short drag falls back to it.
    // Coming back from another page counts again.
    if (games_.empty() || reported_ == middle()) return;
    reported_ = middle();
    const std::string& address = games_[*reported_].view_url;
    if (!address.empty()) engine::get(*this, address, [](const engine::answer&) {});
}

// Counts from the nearest page, even in mid-turn: one forward from 1.3 goes to 2, from 1.6 to 3.
// The target may be -1 or the number of games, which keeps the movement going the same way round.
void crosspromo_pager::turn(int pages) { move_to(std::round(position_) + float(pages), 500); }

void crosspromo_pager::move_to(float position, double ms) {
    // The view is reported on completion, so a turn that a finger interrupts isn't counted.
    create_transition("snap_middle", *this, {.numbers = {{&position_, position}}, .time = ms,
                                             .shape = engine::easings::in_out_sine,
                                             .on_step = [this] { place_pages(); }, .on_complete = [this] { report_view(); }});
}

bool crosspromo_pager::on_touch(const engine::touch_event& e) {
    if (!enabled || games_.size() < 2 || !is_held(e)) return true;
    if (e.phase == engine::touch_phase::began) {
        // The finger takes over the page where it stands; a running transition would go on writing
        // position_ against it.
        cancel_transition("snap_middle");
        start_time_ = engine::clock::game_ms();
        last_x_ = e.x;
    }
    // Moves by the distance since the last event, in pages: 120 points to the left on an area 480
    // wide adds 0.25.
    position_ -= (e.x - std::exchange(last_x_, e.x)) / area.width();
    place_pages();
    if (!is_lifted(e)) return true;
    const float away = std::abs(position_ - std::round(position_)) * area.width();
    if (is_swipe(e)) turn(e.x < e.x_start ? 1 : -1);
    else move_to(std::round(position_), away + 100);
    return true;
}

// Quick, rather level, and not yet at the next page.
bool crosspromo_pager::is_swipe(const engine::touch_event& e) const {
    const float across = std::abs(e.x - e.x_start), down = std::abs(e.y - e.y_start);
    const float steepest = std::tan(30 * 3.14159f / 180);
    // Below half a width, a stroke that began at rest still rounds to its own page, so turn goes
    // one page on; a longer one would skip a page. Level means under 30 degrees: 100 points across
    // allow about 57 down.
    return engine::clock::game_ms() - start_time_ < 250 && across > 15 && across < area.width() / 2 && down < across * steepest;
}
