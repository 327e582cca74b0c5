/*
 * Shows a count within the range it has reached, by sliding a masked fill from left to right.
 * fill() animates to the new count and then hands over to show(), which sets the exact final look.
 * The two choose the range differently when a count lies on its end.
 */
#include "game/minis/world/progress_bar.hpp"

#include <algorithm>

#include "game/frame/def_constants.hpp"
#include "game/popups/popup_looks.hpp"
#include "game/ui/sparkle_trail.hpp"

namespace {

const std::string bar_pictures = "images/minis/achievements/";
constexpr float empty_x = -73, full_x = -3;

// Linear between the two ends: 2 of 3 gives -73 + 70 * 2 / 3, about -26.3.
float fill_x(int count, float goal) { return empty_x + (full_x - empty_x) * float(count) / goal; }

}  // namespace

progress_bar::progress_bar() {
    add<engine::image>(bar_pictures + "progress.png");
    auto& inside = add_layer("middle");
    inside.mask.picture = bar_pictures + "progress_mask.png";
    fill_ = inside.add<engine::image>(bar_pictures + "progress_fill.png");
    text_ = add<engine::text>("", engine::text_style{.size = 8, .tint = popup_looks::dark_brown});
    text_->y = -1.5f;
}

void progress_bar::show(int count) {
    // A fill still running would otherwise move the bar on after this.
    cancel_transition("fill");
    const auto& ranges = def_constants.mini_progress_ranges;
    // A count at the end of a range belongs to the next: with ends 3 and 10, a count of 3 reads "3
    // / 10".
    const auto range = std::ranges::find_if(ranges, [count](const value_range& r) { return r.to > float(count); });
    const bool full = range == ranges.end();
    fill_->x = full ? full_x : fill_x(count, range->to);
    text_->set(full ? "MAX" : std::to_string(count) + " / " + std::to_string(int(range->to)));
}

void progress_bar::fill(int count, double time) {
    const auto& ranges = def_constants.mini_progress_ranges;
    // Here it still belongs to the old range, so the bar runs full before show() switches to the
    // next range or to "MAX".
    const auto range = std::ranges::find_if(ranges, [count](const value_range& r) { return r.to >= float(count); });
    if (range == ranges.end()) return show(count);
    play_sound("bar_filling_in");
    const float to = fill_x(count, range->to), edge = fill_->w / 2;
    add_item<sparkle_trail>("trail", *this, sparkle_trail_params{
        .name = "_BAR", .from = {fill_->x + edge, 0}, .to = {to + edge, 0}, .time = time, .rotation = 90});
    create_transition("fill", *fill_, {.x = to, .time = time, .on_complete = [this, count] { show(count); }});
}
