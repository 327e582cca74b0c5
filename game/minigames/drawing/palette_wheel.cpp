/*
 * Builds a wheel of paint swatches in two rings from a data table, turns it under the finger and
 * reports the paint that is tapped. While a swatch is held, drag() turns the wheel once the touch
 * counts as a stroke; lifting lets the wheel glide on, or picks the swatch if nothing was turned.
 * Colours are numbered from 1, so colour 5 is at index 4 in the table and in swatches_.
 */
#include "game/minigames/drawing/palette_wheel.hpp"

#include <cmath>
#include <numbers>

#include "engine/files.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"

using engine::touch_phase;

namespace drawing {

namespace {

constexpr int first_color = 5;
constexpr float radian = std::numbers::pi_v<float> / 180;

const engine::json& table() { return engine::files::data("data/minigames/artroom/drawing.json"); }

paint paint_of(int color) { return paint::read(table().at("colors").at(color - 1)); }

}  // namespace

paint palette_wheel::first() { return paint_of(first_color); }

palette_wheel::palette_wheel() {
    add_item<engine::image>("still", *this, dirs_def::mg_painting + "palette_still.png");
    wheel_ = add_group("wheel");
    wheel_->add<engine::image>(dirs_def::mg_painting + "palette_move.png");
    // Sized before the rings are added, as add_swatch() writes by index. A colour that neither
    // ring names keeps an empty reference.
    swatches_.resize(table().at("colors").size());
    add_ring("outer", 101, 101.25f);
    // Starts 11.25 degrees after the outer ring, half of the 22.5 between neighbours, so these
    // swatches sit in its gaps.
    add_ring("inner", 85, 112.5f);
    glide(250, 1500, [this] {
        busy_ = false;
        // Only marks the swatch: chosen isn't called for it, and first() tells which paint it is.
        if (const auto& first = swatches_[first_color - 1]) choice_.choose(*first);
    });
}

void palette_wheel::add_ring(const char* name, float distance, float angle) {
    constexpr float apart = 22.5f;
    for (const int color : table().at("wheel").at(name)) {
        add_swatch(color, distance, angle);
        angle += apart;
    }
}

// The light on it stays where it is while the paint travels.
void palette_wheel::add_swatch(int color, float distance, float angle) {
    auto& swatch = wheel_->add<engine::group>();
    swatch.x = distance * std::sin(angle * radian), swatch.y = distance * std::cos(angle * radian);
    const paint paint = paint_of(color);
    const auto add = [&](const char* name) -> engine::image& {
        return swatch.add<engine::image>(dirs_def::mg_painting + name);
    };
    add("color_shadow.png").blend = engine::blend_mode::multiply;
    paint.fill(add("color_tint.png"));
    auto& shade = add("color_multiply.png");
    shade.blend = engine::blend_mode::multiply, shade.alpha = 0.8f;
    paint.fill(shade, 0.9f);
    auto& light = add("color_add.png");
    light.blend = engine::blend_mode::add, light.alpha = color == 26 ? 0.6f : 0.8f;
    paint.fill(light);
    swatch.touch = [this, color](const engine::touch_event& e) { return touch_swatch(color, e); };
    swatches_[color - 1] = swatch;
}

// ---- turning -------------------------------------------------------------------------------------------------------

void palette_wheel::show_turned() {
    for (const auto& swatch : swatches_)
        if (swatch) swatch->rotation = -wheel_->rotation;  // else its colour isn't on the wheel
}

void palette_wheel::turn(float degrees) {
    wheel_->rotation += degrees;
    show_turned();
    // heard_at_ moves on only when play_full_sound() returns true; otherwise the next move tries
    // again.
    if (std::abs(wheel_->rotation - heard_at_) <= 5) return;
    if (sounds::play_full_sound(sound_, "drawing_pallet_spin")) heard_at_ = wheel_->rotation;
}

void palette_wheel::glide(float degrees, double time, std::function<void()> then) {
    create_transition("turn", *wheel_, {
        .rotation = wheel_->rotation + degrees, .time = time, .shape = engine::easings::out_sine,
        .on_step = [this] { show_turned(); }, .on_complete = std::move(then)});
}

// ---- the finger ----------------------------------------------------------------------------------------------------

bool palette_wheel::touch_swatch(int color, const engine::touch_event& e) {
    // Comes before the cancel below, so that no touch cuts off the opening turn, whose end sets
    // busy_ to false.
    if (busy_ || !is_held(e)) return true;
    if (e.phase == touch_phase::began) {
        cancel_transition("turn");
        is_turned_ = false, last_ = 0;
    }
    if (!is_lifted(e)) {
        drag(e);
    } else if (is_turned_) {
        sounds::stop_play_sound(sound_, "drawing_pallet_letgo");
        glide(last_, 500);
    } else {
        sounds::play_sound("drawing_pallet_select");
        choice_.choose(*swatches_[color - 1]);
        chosen(paint_of(color));
    }
    return true;
}

void palette_wheel::drag(const engine::touch_event& e) {
    // Measured around the palette and not the wheel, whose own turning would change the angle.
    const engine::point at = to_local({e.x, e.y});
    const float before = std::exchange(finger_, std::atan2(at.y, at.x) / radian);
    // Where atan2 jumps, remainder() takes the short way round: from 179 to -179 degrees is -358,
    // which becomes 2. The move that makes the touch a stroke doesn't turn the wheel yet, so it
    // starts without a jerk.
    if (is_turned_) turn(last_ = std::remainder(finger_ - before, 360.0f));
    else is_turned_ = is_stroke(e);
}

}  // namespace drawing
