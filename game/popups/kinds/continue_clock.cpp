/*
 * Shows a clock that fills up in a fixed time, first its right half and then its left, while the
 * hand goes round once. The end callback belongs to the hand's transition, not to the filling.
 * Stopping cancels both and silences the ticking.
 */
#include "game/popups/kinds/continue_clock.hpp"

#include "game/frame/utils/helpers.hpp"

namespace {
constexpr double full_time = 4000;  // ms
}

continue_clock::continue_clock(std::function<void()> on_end) {
    set_scale(0.9f);
    add_item<engine::image>("clock_bg", *this, "images/ui/popups/rv_clock_bg.png", 85.f, 85.f);
    auto& right = add_half("clock_fill_right", 0);
    auto& left = add_half("clock_fill_left", 180);
    auto& hand = add_item<engine::image>("clock_pointer", *this, "images/ui/popups/rv_clock_hand.png", 7.f, 25.f);
    hand.anchor_y = 0.9f;

    // Each half takes 2000 ms, and the left one starts from the completion of the right one.
    // Together they last as long as the hand's turn.
    fill(right, [this, &left] { fill(left); });
    create_transition("hand", hand, {.rotation = 360, .time = full_time, .on_complete = std::move(on_end)});
    play_sound("ui_mg_time", {.loops = 11});
}

// A half disc under a half disc as its mask: turned away from it, the mask hides it all.
engine::picture& continue_clock::add_half(std::string_view name, float angle) {
    auto& half = add_item<engine::image>(name, *this, "images/ui/popups/rv_clock_fill.png", 21.5f, 43.f);
    half.x = angle == 0 ? 10.75f : -10.75f;
    half.rotation = angle;
    utils::set_thumb_mask(half, "images/ui/popups/rv_clock_mask", {.offset_x = -11.25f, .rotation = -180});
    return half;
}

void continue_clock::fill(engine::picture& half, std::function<void()> then) {
    // Turns the mask from -180 to 0, where it covers the same half disc and shows it whole. Both
    // halves use the name "fill", so one cancel is enough for either.
    create_transition("fill", half, {.numbers = {{&half.mask.rotation, 0}}, .time = full_time / 2,
                                     .on_complete = std::move(then)});
}

void continue_clock::stop() {
    cancel_transition("fill");
    cancel_transition("hand");
    cancel_sound();
}
