/*
 * Draws a clock that fills up half by half while its hand makes one full turn. The right half is
 * uncovered during the first half of the time, and its completion starts the left one. The
 * caller's end callback hangs on the hand's transition alone, so the filling has no say in when
 * the time is over. Stopping cancels both transitions and the sound.
 */
#include "game/popups/filling_clock.hpp"

#include <cmath>

#include "game/frame/utils/helpers.hpp"

filling_clock::filling_clock(double time, std::function<void()> on_end) {
    add_item<engine::image>("clock_bg", *this, "images/ui/popups/rv_clock_bg.png", 85.f, 85.f);
    add_shadow_shader("clock_bg", "items", {.outline_size = 3, .shadow_size = 4});
    auto& right = add_half("clock_fill_right", 0);
    auto& left = add_half("clock_fill_left", 180);
    auto& hand = add_item<engine::image>("clock_pointer", *this, "images/ui/popups/rv_clock_hand.png", 7.f, 25.f);
    hand.anchor_y = 0.9f;

    fill(right, time / 2, [this, &left, time] { fill(left, time / 2); });
    create_transition("hand", hand, {.rotation = 360, .time = time, .on_complete = std::move(on_end)});
    constexpr double tick = 457;
    // Two more than the ticks that fit in the time, rounded up: 4000 ms gives 8.75 + 2, so 11.
    play_sound("ui_mg_time", {.loops = static_cast<int>(std::ceil(time / tick + 2))});
}

// A half disc under a half disc as its mask: turned away from it, the mask hides it all.
engine::picture& filling_clock::add_half(std::string_view name, float angle) {
    auto& half = add_item<engine::image>(name, *this, "images/ui/popups/rv_clock_fill.png", 21.5f, 43.f);
    // The picture is 21.5 wide, so half of that puts its straight edge on the clock's centre line.
    half.x = angle == 0 ? 10.75f : -10.75f;
    half.rotation = angle;
    utils::set_thumb_mask(half, "images/ui/popups/rv_clock_mask", {.offset_x = -11.25f, .rotation = -180});
    return half;
}

void filling_clock::fill(engine::picture& half, double time, std::function<void()> then) {
    create_transition("fill", half, {.numbers = {{&half.mask.rotation, 0}}, .time = time,
                                     .on_complete = std::move(then)});
}

void filling_clock::stop() {
    cancel_transition("fill");
    cancel_transition("hand");
    cancel_sound();
}
