/*
 * Puts a scrolling row on a board and sorts out whose a touch is: the thing's, the scroll view's
 * or that of whatever lies behind. Things in the row get their touch handler from `listen`.
 */
#include "game/collections/album/album_shelf.hpp"

#include <algorithm>
#include <cmath>

#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "engine/tap_run.hpp"
#include "game/frame/sounds.hpp"

using engine::touch_phase;

album_shelf::album_shelf(shelf_params params) : params_(std::move(params)) {
    const auto screen = engine::screen::play_area();
    const float edge = screen.height() / 2;
    auto& board = add_item<engine::image>("scroll_bg", *this, "images/ui/inventory_bg.png", 704.f, 111.f);
    board.y = edge - 10;
    view_ = add_item<engine::scroll_view>("view", *this, engine::scroll_view_params{
        .width = screen.width(), .height = params_.height, .horizontal = true, .vertical = false, .steep = 0.7f});
    // With an edge at 240, a height of 100 and 20 below, the middle is at 210 and the row ends at
    // 260.
    view_->y = edge + params_.below - params_.height / 2;
    view_->on_scroll = [this] { sound_while_scrolled(); };
    // The view's own handler is captured before it is replaced, and still does the scrolling.
    view_->touch = [this, scroll = view_->touch](const engine::touch_event& e) { return !is_above(e) && scroll(e); };
}

// A touch that a thing has handed on began on the shelf, wherever the finger is by now.
bool album_shelf::is_above(const engine::touch_event& e) const {
    // Later phases aren't tested, so a drag that began on the shelf goes on when the finger rises
    // above it.
    return e.phase == touch_phase::began && !e.real_target && params_.touch_height > 0 &&
           e.y < engine::screen::play_area().y_max - params_.touch_height;
}

void album_shelf::sound_while_scrolled() {
    if (std::abs(row().x - heard_at_) < params_.sound_step) return;
    heard_at_ = row().x;
    sounds::play_sound(params_.sound);
}

void album_shelf::listen(engine::display_object& thing, std::function<void()> on_choose,
                         engine::scroll_view::pull pull) {
    thing.touch = [this, on_choose = std::move(on_choose)](const engine::touch_event& e) {
        if (is_above(e)) return false;
        // `takes_over` is asked in every phase of a held touch, not just at its end; a touch that
        // became a scroll chooses nothing.
        if (is_held(e) && !view_->takes_over(e) && e.phase == touch_phase::ended) on_choose();
        return true;
    };
    if (pull) view_->let_out(thing, std::move(pull));
}

// What is chosen here stays under the finger as long as that taps on.
void album_shelf::scroll_to(float x) {
    const auto scroll = [this, x] {
        const float width = engine::screen::play_area().width();
        // For a screen of 300 and a row of 1000, x = 500 scrolls to -350, while x = 50 would give
        // 100 and is held at 0. A row narrower than the screen stays at 0.
        const float to = std::clamp(width / 2 - x, std::min(width - view_->content_width, 0.f), 0.f);
        const float distance = std::abs(row().x - to);
        // The time grows slowly with the distance, about 460 ms for 100 points; below 1 the
        // logarithm would be negative.
        view_->scroll_to({to, row().y}, distance < 1 ? 0 : 100 * std::log(distance));
    };
    const auto* touched = engine::touch::focus();
    if (touched && touched->is_inside(*this)) engine::tap_run::when_over(*this, scroll);
    else scroll();
}
