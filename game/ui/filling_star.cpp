/*
 * Shows progress as a coloured star that slides up behind a mask, over an empty one. `show` and
 * `fill` take the height from the same range of the definitions, so a jump and an animation end at
 * the same place.
 */
#include "game/ui/filling_star.hpp"

#include <algorithm>

#include "game/frame/def_constants.hpp"
#include "game/frame/services/particles.hpp"
#include "game/ui/sparkle_trail.hpp"

namespace {

const std::string pictures = "images/minis/achievements/";
constexpr const char* fills[] = {"star_fill_bronze.png", "star_fill_silver.png", "star_fill_gold.png"};
// A smaller y is higher up, so the fill rises as its y shrinks.
constexpr float empty_y = 28, full_y = 5.6f;

const value_range& range_of(int number) { return def_constants.mini_star_ranges.at(std::size_t(number - 1)); }

}  // namespace

filling_star::filling_star(int number) : number_(number) {
    add<engine::image>(pictures + "star_empty.png");
    auto& inside = add_layer("middle");
    inside.mask.picture = pictures + "star_mask.png";
    fill_ = inside.add<engine::image>(pictures + fills[number - 1]);
    fill_->y = empty_y;
}

float filling_star::height(int count) const {
    const value_range& range = range_of(number_);
    // With a range from 10 to 20, a count of 15 gives 0.5 and so y = 16.8; counts outside stay at
    // the nearer end.
    const float part = std::clamp((float(count) - range.from) / (range.to - range.from), 0.0f, 1.0f);
    return empty_y + (full_y - empty_y) * part;
}

void filling_star::show(int count) {
    cancel_transition("fill");
    fill_->y = height(count);
}

void filling_star::fill(int count, double time, std::function<void()> full) {
    const value_range& range = range_of(number_);
    // Outside the range nothing moves and `full` isn't called; a count that equals the upper end
    // still animates, and it alone completes the star.
    if (float(count) <= range.from || float(count) > range.to) return show(count);
    // The trail follows the upper edge of the fill, half a picture above its centre.
    const float to = height(count), edge = fill_->h / 2;
    add_item<sparkle_trail>("trail", *this, sparkle_trail_params{
        .name = "_STAR" + std::to_string(number_), .from = {0, fill_->y - edge}, .to = {0, to - edge}, .time = time,
        .rate = 10});
    create_transition("fill", *fill_, {.y = to, .time = time, .on_complete = [this, full, done = float(count) == range.to] {
        if (!done) return;
        if (full) full();
        services::lib_particles.preset("small_stars", services::preset_options{.play = true, .group = *this});
    }});
}
