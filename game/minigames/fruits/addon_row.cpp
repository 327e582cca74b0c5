/*
 * Lays the things of one set side by side in a scroll view and moves them between the row, the
 * finger and the fruit. A touch in the row goes to the scroll view, which can hand it back through
 * pull_out(); take() then moves the thing out of the view, so hiding the view doesn't hide it.
 * drop() sends it to the fruit or back into the row. places() derives the slots from row_, so row_
 * has to change before lay_out() is called.
 */
#include "game/minigames/fruits/addon_row.hpp"

#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/fruits/row_sounds.hpp"

namespace fruits {

namespace easings = engine::easings;

namespace {
constexpr float apart = 25, window = 85, middle_y = 275;
}

addon_row::addon_row(int set, double delay) : set(set) {
    const auto screen = engine::screen::play_area();
    view_ = add<engine::scroll_view>(engine::scroll_view_params{
        .width = screen.width(), .height = window, .horizontal = true, .vertical = false, .right = apart});
    view_->x = screen.centre().x, view_->y = middle_y;
    float tallest = 0;
    for (std::size_t id = 1; id <= definitions::get().sets[std::size_t(set - 1)].addons.size(); ++id) {
        auto& made = view_->content().add<addon>(set, int(id));
        // The handler holds this and also serves the thing on the fruit, so the row has to outlive
        // it.
        made.touch = [this, &made](const engine::touch_event& e) { return touch_addon(made, e); };
        view_->let_out(made, [this, &made](const engine::touch_event& e, bool) { return pull_out(made, e); });
        row_.emplace_back(made);
        tallest = std::max(tallest, made.height());
    }
    // Puts the lower edge of the tallest thing on that of the window: a height of 60 gives 55, so
    // it reaches from 25 to 85.
    line_ = window - tallest / 2;
    const auto all = places();
    // Set at once, as lay_out() alone would make them glide in from 0.
    for (std::size_t i = 0; i < row_.size(); ++i) row_[i]->x = all[i], row_[i]->y = line_;
    lay_out();
    view_->content().x = (screen.width() - all.back() - row_.back()->width()) / 2;  // there is more at both ends
    let_sound(*view_, "fruits_items_move_left", "fruits_items_move_right");
    appear(delay);
}

// One after the other, from the left edge of the screen.
void addon_row::appear(double delay) {
    for (const auto& part : row_) {
        part->set_scale(0.0001f);
        const float x = part->x + view_->content().x;
        const bool is_seen = x + part->width() / 2 > 0 && x - part->width() / 2 < view_->clip_size->x;
        part->create_transition("size", *part, {
            .x_scale = 1, .y_scale = 1, .time = 300, .delay = delay, .shape = easings::out_bounce,
            .on_start = [is_seen] { if (is_seen) sounds::play_sound("fruits_show_items"); }});
        // Things out of sight take no turn, so those in sight start 100 ms apart without a gap.
        if (is_seen) delay += 100;
    }
}

addon& addon_row::middle() const {
    // The window's middle in the content's coordinates: 400 wide and pushed by -100, it is 200 +
    // 100 = 300. There must be at least one thing in row_.
    const float x = view_->clip_size->x / 2 - view_->content().x;
    return **std::ranges::min_element(row_, {}, [x](const auto& part) { return std::abs(part->x - x); });
}

// ---- the row -------------------------------------------------------------------------------------------------------

std::vector<float> addon_row::places() const {
    std::vector<float> all;
    float end = 0;
    for (const auto& part : row_) {
        // Widths of 40 and 60 give 25 + 20 = 45, which ends at 65, and then 65 + 25 + 30 = 120.
        all.push_back(end + apart + part->width() / 2);
        end = all.back() + part->width() / 2;
    }
    return all;
}

void addon_row::lay_out() {
    const auto all = places();
    for (std::size_t i = 0; i < row_.size(); ++i)
        if (row_[i]->lies == addon::place::row)
            row_[i]->create_transition("fly", *row_[i], {.x = all[i], .y = line_, .time = 250});
    view_->content_width = row_.empty() ? 0 : all.back() + row_.back()->width() / 2;
    view_->locked = view_->content_width <= view_->clip_size->x;
}

float addon_row::furthest() const {
    // Pushed this far, the last thing ends 25 before the right edge: a window of 400 and a content
    // of 900 give -525.
    return view_->locked ? 0 : std::min(0.0f, view_->clip_size->x - apart - view_->content_width);
}

float addon_row::x_in_row(const addon& part) const {
    return view_->content().to_local(part.to_content({})).x;
}

// ---- the finger ----------------------------------------------------------------------------------------------------

bool addon_row::touch_addon(addon& part, const engine::touch_event& e) {
    if (part.lies == addon::place::air) return true;
    if (!view_->visible && e.phase == engine::touch_phase::began) needed();
    if (!is_held(e)) return true;
    if (part.lies == addon::place::fruit) {
        grip_ = {part.x - e.x, part.y - e.y};
        take(part, e);
    } else if (part.lies == addon::place::hand) {
        part.x = e.x + grip_.x, part.y = e.y + grip_.y;
        if (is_lifted(e)) drop(part);
    } else {
        view_->takes_over(e);
    }
    return true;
}

bool addon_row::pull_out(addon& part, const engine::touch_event& e) {
    if (e.y > e.y_start) return false;
    engine::touch::set_focus(&part, e.finger);
    std::erase(row_, &part);
    lay_out();
    if (view_->content().x < furthest()) view_->scroll_to({furthest(), 0}, 250);
    grip_ = {};
    take(part, e);
    return true;
}

void addon_row::take(addon& part, const engine::touch_event& e) {
    insert_in_place(part);
    // It may still be gliding to its slot, and that transition would pull it away from the finger.
    part.cancel_transition("fly");
    part.pick_up();
    part.x = e.x + grip_.x, part.y = e.y + grip_.y;
    sounds::play_sound("fruits_items_hold");
    taken();
}

void addon_row::drop(addon& part) {
    const auto place = place_on_fruit(part);
    if (!place) return fly_back(part);
    sounds::play_sound("fruits_items_place");
    part.let_go(*place, [this, &part] {
        sounds::play_sound("put_on_addon");
        part.come_alive();
        put_on(part);
    });
}

// The others make room for it, and the row moves so that it needn't go far.
void addon_row::fly_back(addon& part) {
    sounds::play_sound("fruits_items_letgo");
    const float x = x_in_row(part);
    const auto all = places();
    // The first slot whose middle isn't left of x: with middles at 45 and 120, x = 100 gives 1.
    // Beyond the last one it is the end of the row.
    const auto next = std::ranges::lower_bound(all, x) - all.begin();
    row_.emplace(row_.begin() + next, part);
    part.lies = addon::place::air;
    lay_out();
    const float slot = places()[std::size_t(next)], left = view_->to_content({}).x - view_->clip_size->x / 2;
    // Pushes the row so that the slot comes under the thing. With left at 0 and the thing at 300,
    // a slot at 500 gives -200 if the row is long enough; a slot at 200 would need 100, is held at
    // 0, and the thing flies to 200. furthest() needs the width that lay_out() has just set.
    const float pushed = std::clamp(part.x - left - slot, furthest(), 0.0f);
    view_->scroll_to({pushed, 0}, 250);
    part.let_go({left + pushed + slot, view_->y - window / 2 + line_}, [this, &part] {
        sounds::play_sound("on_desk");
        // Set before lay_out(), which glides only things marked as in the row; it also corrects a
        // slot that has shifted during the flight.
        part.lies = addon::place::row;
        view_->content().insert_in_place(part);
        lay_out();
    });
}

}  // namespace fruits
