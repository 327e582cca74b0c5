/*
 * Takes a banner through a cycle driven by transitions: slide up, count, then go on with the queue
 * or slide down. `update` starts it when idle and queues otherwise. `step_bar` raises `current_`
 * by one and calls itself again when its transition ends, until `done` looks for more of the same
 * kind and id. Once off the screen, `hidden` takes the next two queued updates as start and goal,
 * or destroys the banner. `present_` selects the ranges, so it has to be set before the bar.
 */
#include "game/ui/progress_banner.hpp"

#include <algorithm>

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/services/minis.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/ui/filling_star.hpp"
#include "game/ui/sparkle_trail.hpp"

using engine::easings::out_sine;

namespace {

constexpr dirs_def::folder banner_pictures{"images/ui/progress_bar/"};
constexpr float strip_height = 33, empty_x = -226, full_x = -3;  // of the bar's fill
constexpr double step_time = 1000;

float edge() { return engine::screen::play_area().y_max; }

std::string star_name(int star) { return "star_" + std::to_string(star); }

}  // namespace

progress_banner::progress_banner(const progress_update& start) : present_(start) {
    const auto screen = engine::screen::play_area();
    // Starts just below the edge, where `hide` sends it back to.
    x = screen.centre().x, y = screen.y_max + strip_height / 2;
    add_item<engine::image>("back", *this, banner_pictures + "ach_progress_bar.png", screen.width(), strip_height);
    add_item<engine::image>("bar", *this, banner_pictures + "ach_progress.png");
    auto& middle = add_layer("middle");
    middle.mask.picture = banner_pictures + "ach_progress_mask.png";
    fill_ = add_item<engine::image>("fill", middle, banner_pictures + "ach_progress_fill.png");
    const engine::text_style brown{.size = 14, .tint = utils::rgb2lua(123, 35, 0)};
    text_ = add_item<engine::text>("text", *this, "", brown);
    text_->y = -1.5f;
    set_bar(start.count);
}

const std::vector<value_range>& progress_banner::ranges() const {
    // Static, because a reference to it is returned.
    static const std::vector<value_range> hundred = {{0, 100}};
    return present_.kind == "minis" ? def_constants.mini_progress_ranges : hundred;
}

// The share is that of the goal, counted from zero: 50 of 100 gives -226 + 223 * 0.5 = -114.5.
float progress_banner::fill_x(const value_range& range) const {
    return empty_x + (full_x - empty_x) * current_ / range.to;
}

void progress_banner::update(const progress_update& to) {
    // `shown` holds from the start of the slide up to the end of the slide down, so an update
    // can't cut into a running cycle.
    if (shown) queue_.push_back(to);
    else if (to.count <= ranges().back().to) show(to);
}

void progress_banner::show(const progress_update& to) {
    shown = true;
    present_ = to;
    // A banner that is used again may still carry the last mini and its stars.
    destroy_item("mini");
    for (int star = 1; star <= 3; ++star) destroy_item(star_name(star));
    if (to.kind == "minis") {
        auto& mini = add_item<engine::image>("mini", *this, services::def_minis.picture(to.id), 54.f, 52.f);
        mini.x = -140, mini.x_scale = -0.7f, mini.y_scale = 0.7f;
        add_stars();
    }
    create_transition("slide", *this, {.y = edge() - strip_height / 2, .time = 600, .shape = out_sine,
                                       .on_complete = [this] { animate(present_.count); }});
}

void progress_banner::animate(int count) {
    present_.count = count;
    step_bar(count);
    for (int number = 1; number <= 3; ++number)
        if (auto* star = item<filling_star>(star_name(number))) star->fill(count, step_time);
}

void progress_banner::set_bar(int count) {
    current_ = count;
    // A count equal to a goal belongs to the next range here: with goals of 10 and 30, 10 shows
    // "10 / 30". At the last goal or beyond, the last range stays.
    auto range = std::ranges::find_if(ranges(), [count](auto& r) { return r.to > count; });
    if (range == ranges().end()) --range;
    fill_->x = fill_x(*range);
    text_->set(std::to_string(count) + " / " + std::to_string(int(range->to)));
}

// One number after the other, until it is the wanted one.
void progress_banner::step_bar(int count) {
    if (current_ >= count) return done();
    ++current_;
    // Here a goal just reached still belongs to its own range, so the bar fills up to "10 / 10"
    // before the next range is shown.
    auto range = std::ranges::find_if(ranges(), [this](auto& r) { return r.to >= current_; });
    if (range == ranges().end()) {
        fill_->x = full_x;
        text_->set("MAX");
        return done();
    }
    // The trail runs with the right end of the fill, from its old place to the new one.
    const float right = fill_->w / 2, to = fill_x(*range);
    add_item<sparkle_trail>("trail", *this, sparkle_trail_params{
        .name = "_BAR", .from = {fill_->x + right, 0}, .to = {to + right, 0}, .time = step_time, .rotation = 90});
    create_transition("fill", *fill_, {.x = to, .time = step_time, .on_complete = [this, count, range] {
        text_->set(std::to_string(current_) + " / " + std::to_string(int(range->to)));
        if (current_ == range->to && range + 1 != ranges().end()) show_next_range(*(range + 1));
        else step_bar(count);
    }});
}

void progress_banner::show_next_range(const value_range& next) {
    // The fill slides back to its share of the larger goal: at 10 it goes from -3 to about -152
    // when the goal becomes 30. `set_bar` then changes the text.
    create_transition("fill", *fill_, {.x = fill_x(next), .time = 1200, .delay = 500, .on_complete = [this] {
        set_bar(current_);
        done();
    }});
}

void progress_banner::add_stars() {
    for (int number = 1; number <= 3; ++number) {
        auto& star = add_item<filling_star>(star_name(number), *this, number);
        star.x = 165 + 32.f * (number - 2);
        star.set_scale(0.9f);
    }
}

// More of the same goes on in the same banner; whatever else waits gets a banner of its own.
void progress_banner::done() {
    if (queue_.empty()) return create_timer("hide", 700, [this] { hide(); });
    auto same = [this](const progress_update& u) { return u.kind == present_.kind && u.id == present_.id; };
    // Drops what the bar has already reached: at 5, queued counts of 5 and 7 leave the 7, and the
    // bar counts on without sliding away.
    std::erase_if(queue_, [&](auto& u) { return same(u) && u.count <= present_.count; });
    auto next = std::ranges::find_if(queue_, same);
    if (next == queue_.end()) return hide();
    // Copied, since the erase destroys the element.
    const int count = next->count;
    queue_.erase(next);
    animate(count);
}

void progress_banner::hide() {
    create_transition("slide", *this, {.y = edge() + strip_height / 2, .time = 500, .delay = 300, .shape = out_sine,
                                       .on_complete = [this] { hidden(); }});
}

void progress_banner::hidden() {
    shown = false;
    if (queue_.size() < 2) return destroy();  // a start without an end has nothing to show
    // The kind has to be in place before `set_bar` picks a range. With 2 and 5 queued, the bar is
    // set to 2 out of sight and then counts towards 5.
    present_ = queue_.front();
    set_bar(present_.count);
    const auto next = queue_[1];
    queue_.erase(queue_.begin(), queue_.begin() + 2);
    show(next);
}
