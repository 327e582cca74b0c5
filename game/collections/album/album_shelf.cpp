#include "game/collections/album/album_shelf.hpp"

#include <algorithm>
#include <cmath>

#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"

using engine::touch_phase;

album_shelf::album_shelf(shelf_params params) : params_(std::move(params)) {
    const auto screen = engine::screen::play_area();
    const float edge = screen.height() / 2;
    auto& board = add_item<engine::image>("scroll_bg", *this, "images/ui/inventory_bg.png", 704.f, 111.f);
    board.y = edge - 10;
    view_ = add_item<engine::scroll_view>("view", *this, engine::scroll_view_params{
        .width = screen.width(), .height = params_.height, .horizontal = true, .vertical = false});
    view_->y = edge + params_.below - params_.height / 2;
    view_->on_scroll = [this] { sound_while_scrolled(); };
    view_->touch = [this, scroll = view_->touch](const engine::touch_event& e) {
        if (is_above(e) || !scroll(e)) return false;
        if (e.phase != touch_phase::moved) leaves_ = {};
        else if (leaves_) leave_row(e);
        return true;
    };
}

// A touch that a thing has handed on began on the shelf, wherever the finger is by now.
bool album_shelf::is_above(const engine::touch_event& e) const {
    return e.phase == touch_phase::began && !e.real_target && params_.touch_height > 0 &&
           e.y < engine::screen::play_area().y_max - params_.touch_height;
}

void album_shelf::sound_while_scrolled() {
    if (std::abs(row().x - heard_at_) < params_.sound_step) return;
    heard_at_ = row().x;
    sounds::play_sound(params_.sound);
}

void album_shelf::listen(engine::display_object& thing, shelf_thing how) {
    constexpr float pulled_out = 20;
    thing.touch = [this, how = std::move(how)](const engine::touch_event& e) {
        if (is_above(e)) return false;
        if (!is_held(e)) return true;
        if (e.phase == touch_phase::began) {
            scroll_to_stop();
        } else if (e.phase == touch_phase::moved) {
            if (how.on_pull_up && e.y_start - e.y > pulled_out) how.on_pull_up(e);
            else if (std::abs(e.x - e.x_start) > params_.scroll_after) {
                view_->take_touch(e);
                if (how.comes_along && how.comes_along()) leaves_ = how.on_pull_up;
            }
        } else if (e.phase == touch_phase::ended && how.on_choose) {
            how.on_choose();
        }
        return true;
    };
}

// Who pulls a thing out aslant scrolls at first.
void album_shelf::leave_row(const engine::touch_event& e) {
    constexpr float out_of_it = 35;
    if (e.y_start - e.y < out_of_it) return;
    const auto pull = leaves_;
    engine::touch_event lifted = e;
    lifted.phase = touch_phase::cancelled;
    view_->touch(lifted);
    scroll_to_stop();
    pull(e);
}

void album_shelf::scroll_to_stop() { view_->scroll_to({row().x, row().y}, 0); }

void album_shelf::scroll_to(float x) {
    const float width = engine::screen::play_area().width();
    const float to = std::clamp(width / 2 - x, std::min(width - view_->content_width, 0.f), 0.f);
    const float distance = std::abs(row().x - to);
    view_->scroll_to({to, row().y}, distance < 1 ? 0 : 100 * std::log(distance));
}
