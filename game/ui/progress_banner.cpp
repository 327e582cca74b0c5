#include "game/ui/progress_banner.hpp"

#include <algorithm>

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/services.hpp"
#include "game/frame/utils/helpers.hpp"

using engine::easings::out_sine;

namespace {

constexpr dirs_def::folder bar_pictures{"images/ui/progress_bar/"}, star_pictures{"images/minis/achievements/"};
constexpr float strip_height = 33, empty_x = -226, full_x = -3;  // of the bar's fill
constexpr float star_empty_y = 27, star_full_y = 5.6f;     // of a star's
constexpr double step_time = 1000;

float edge() { return engine::screen::play_area().y_max; }

std::string star_name(int star) { return "star_" + std::to_string(star); }

}  // namespace

progress_banner::progress_banner(const progress_update& start) : present_(start) {
    const auto screen = engine::screen::play_area();
    x = screen.centre().x, y = screen.y_max + strip_height / 2;
    add_item<engine::image>("back", *this, bar_pictures + "ach_progress_bar.png", screen.width(), strip_height);
    add_item<engine::image>("bar", *this, bar_pictures + "ach_progress.png");
    auto& middle = add_layer("middle");
    middle.mask.picture = bar_pictures + "ach_progress_mask.png";
    fill_ = add_item<engine::image>("fill", middle, bar_pictures + "ach_progress_fill.png");
    const engine::text_style brown{.size = 14, .tint = utils::rgb2lua(123, 35, 0)};
    text_ = add_item<engine::text>("text", *this, "", brown);
    text_->y = -1.5f;
    set_bar(start.count);
}

const std::vector<value_range>& progress_banner::ranges() const {
    static const std::vector<value_range> hundred = {{0, 100}};
    return present_.kind == "minis" ? def_constants.mini_progress_ranges : hundred;
}

float progress_banner::fill_x(const value_range& range) const {
    return empty_x + (full_x - empty_x) * current_ / range.to;
}

void progress_banner::update(const progress_update& to) {
    if (shown) queue_.push_back(to);
    else if (to.count <= ranges().back().to) show(to);
}

void progress_banner::show(const progress_update& to) {
    shown = true;
    present_ = to;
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
    for (int star = 1; star <= 3; ++star) fill_star(star, count);
}

void progress_banner::set_bar(int count) {
    current_ = count;
    auto range = std::ranges::find_if(ranges(), [count](auto& r) { return r.to > count; });
    if (range == ranges().end()) --range;
    fill_->x = fill_x(*range);
    text_->set(std::to_string(count) + " / " + std::to_string(int(range->to)));
}

// One number after the other, until it is the wanted one.
void progress_banner::step_bar(int count) {
    if (current_ >= count) return done();
    ++current_;
    auto range = std::ranges::find_if(ranges(), [this](auto& r) { return r.to >= current_; });
    if (range == ranges().end()) {
        fill_->x = full_x;
        text_->set("MAX");
        return done();
    }
    const float right = fill_->w / 2, to = fill_x(*range);
    trail("_BAR", {fill_->x + right, 0}, {to + right, 0}, 30);
    create_transition("fill", *fill_, {.x = to, .time = step_time, .on_complete = [this, count, range] {
        text_->set(std::to_string(current_) + " / " + std::to_string(int(range->to)));
        if (current_ == range->to && range + 1 != ranges().end()) show_next_range(*(range + 1));
        else step_bar(count);
    }});
}

void progress_banner::show_next_range(const value_range& next) {
    create_transition("fill", *fill_, {.x = fill_x(next), .time = 1200, .delay = 500, .on_complete = [this] {
        set_bar(current_);
        done();
    }});
}

void progress_banner::add_stars() {
    const char* fills[] = {"star_fill_bronze.png", "star_fill_silver.png", "star_fill_gold.png"};
    for (int star = 1; star <= 3; ++star) {
        auto& holder = add_item<game_object>(star_name(star), *this);
        holder.x = 165 + 32.f * (star - 2);
        holder.set_scale(0.9f);
        holder.add_item<engine::image>("back", holder, star_pictures + "star_empty.png");
        auto& middle = holder.add_layer("middle");
        middle.mask.picture = star_pictures + "star_mask.png";
        holder.add_item<engine::image>("fill", middle, star_pictures + fills[star - 1]).y = star_empty_y;
    }
}

void progress_banner::fill_star(int star, int count) {
    auto* holder = item<game_object>(star_name(star));
    if (!holder) return;
    const auto& range = def_constants.mini_star_ranges[star - 1];
    if (range.from >= count) return;
    auto& fill = *holder->item("fill");
    const float part = std::min(1.f, (count - range.from) / (range.to - range.from));
    const float to = star_empty_y + (star_full_y - star_empty_y) * part;
    if (count > range.to) {
        fill.y = to;
        return;
    }
    const float half = strip_height / 2;     // its upper edge is above its middle by that
    if (count < range.to) trail("_STAR" + std::to_string(star), {holder->x, fill.y - half}, {holder->x, to - half}, 10);
    holder->create_transition("fill", fill, {.y = to, .time = step_time, .on_complete = [holder, full = part == 1] {
        const services::preset_options burst{.play = true, .group = *holder};
        if (full) services::lib_particles.preset("small_stars", burst);
    }});
}

// Sparkles follow an unseen point.
void progress_banner::trail(const std::string& name, engine::point from, engine::point to, float rate) {
    auto& point = add_item<engine::group>("trail" + name, *this);
    point.x = from.x, point.y = from.y;
    create_transition("trail" + name, point, {.x = to.x, .y = to.y, .time = step_time});
    services::lib_particles.preset("coins_progress_follow_particles", services::preset_options{
        .play = true, .rotation = name == "_BAR" ? 90 : 0, .group = *this, .target = point, .name = name,
        .emission_rate = rate, .emission_radius = 10, .duration = step_time});
}

// More of the same goes on in the same banner; whatever else waits gets a banner of its own.
void progress_banner::done() {
    if (queue_.empty()) return create_timer("hide", 700, [this] { hide(); });
    auto same = [this](const progress_update& u) { return u.kind == present_.kind && u.id == present_.id; };
    std::erase_if(queue_, [&](auto& u) { return same(u) && u.count <= present_.count; });
    auto next = std::ranges::find_if(queue_, same);
    if (next == queue_.end()) return hide();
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
    present_ = queue_.front();
    set_bar(present_.count);
    const auto next = queue_[1];
    queue_.erase(queue_.begin(), queue_.begin() + 2);
    show(next);
}
