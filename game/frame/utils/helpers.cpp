/*
 * Small functions that keep no state of their own: they calculate from their arguments or ask the
 * engine for chance and screen measures. The exception in kind is set_thumb_mask, which changes
 * the object it is given.
 */
#include "game/frame/utils/helpers.hpp"

#include <cmath>

#include "engine/stage.hpp"

namespace utils {

engine::colour rgb2lua(float r, float g, float b, float a) { return {r / 255, g / 255, b / 255, a / 255}; }

engine::colour rgb2lua(const engine::json& list) {
    // A value that is no array counts as one without entries and so gives opaque white.
    const auto part = [&](std::size_t i) { return list.is_array() && i < list.size() ? list[i].get<float>() : 255; };
    return rgb2lua(part(0), part(1), part(2), part(3));
}

engine::colour hue_to_rgb(float hue) {
    const float h = hue / 60;
    // x rises and falls between 0 and 1 within each pair of sectors of 60 degrees. A hue of 90
    // gives h = 1.5 and x = 1 - |1.5 - 0 - 1| = 0.5, thus {0.5, 1, 0}; 360 gives red again, as 0
    // does.
    const float x = 1 - std::abs(h - 2 * std::floor(h / 2) - 1);
    if (h < 1) return {1, x, 0};
    if (h < 2) return {x, 1, 0};
    if (h < 3) return {0, 1, x};
    if (h < 4) return {0, x, 1};
    if (h < 5) return {x, 0, 1};
    return {1, 0, x};
}

int random_sign() { return engine::random_int(1, 100) <= 50 ? 1 : -1; }

int different_random(int highest, int last) { return different_random(1, highest, last); }

int different_random(int lowest, int highest, int last) {
    // With a last value outside the range nothing has to be avoided, and a range of one number
    // leaves no other choice, so that number may repeat.
    if (last < lowest || last > highest || lowest == highest) return engine::random_int(lowest, highest);
    const int drawn = engine::random_int(lowest, highest - 1);
    // One number fewer is drawn and the gap at `last` is stepped over. For 1 to 5 with last 3, the
    // draw is 1 to 4: 1 and 2 stay, 3 becomes 4 and 4 becomes 5.
    return drawn < last ? drawn : drawn + 1;
}

float get_left_safe_offset() { return std::max(0.0f, engine::screen::safe_area().left); }
float get_right_safe_offset() { return std::max(0.0f, engine::screen::safe_area().right); }
float get_safe_offset() { return std::max(get_left_safe_offset(), get_right_safe_offset()); }
// The larger offset is taken off on both sides, which keeps the area in the middle even if the
// notch is on one side.
float get_safe_width() { return engine::screen::play_area().width() - 2 * get_safe_offset(); }
float get_safe_origin() { return engine::screen::play_area().x_min + get_safe_offset(); }

void set_thumb_mask(engine::display_object& object, std::string_view base, const thumb_mask_options& options) {
    object.mask = {};
    if (base.empty()) return;
    object.mask = {.picture = std::string(base) + ".png",
                   .x = options.offset_x,
                   .y = options.offset_y,
                   .x_scale = options.scale_x.value_or(options.scale),
                   .y_scale = options.scale_y.value_or(options.scale),
                   .rotation = options.rotation};
}

std::string get_scene_loading_time_string(double ms) {
    constexpr int bounds[] = {0,    250,  500,  750,  1000, 1250, 1500, 1750, 2000, 2500,
                              3000, 3500, 4000, 5000, 6000, 7000, 8000, 9000, 10000};
    if (ms < 0) return {};
    if (ms < 250) return "<250";
    if (ms >= 10000) return ">10000";
    // Finds the first bound above ms: 1234 lies between 1000 and 1250, and 250 itself belongs to
    // "250-500". The checks before ensure that there is a bound on either side.
    const auto upper = std::upper_bound(std::begin(bounds), std::end(bounds), ms);
    return std::to_string(upper[-1]) + "-" + std::to_string(*upper);
}

}  // namespace utils
