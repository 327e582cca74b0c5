/*
 * A stroke starts the fade if none runs and renews a short timer, which stops the fade when no
 * stroke follows. Below the threshold the timer lets it run on, and its end pays out.
 */
#include "game/items/common/rubbed_dirt.hpp"

#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"

bool rubbed_dirt::rub() {
    constexpr double pause = 100;          // ms without a stroke
    if (dirt_.alpha <= nearly_gone_) return false;
    // The time shrinks with the alpha: if 4000 ms is the whole, dirt at 0.5 needs 2000 more.
    if (!fades_.running())
        fades_ = engine::start_transition(dirt_, {.name = fading, .alpha = 0, .time = dirt_.alpha * lasts_,
                                                  .shape = engine::easings::in_sine, .on_complete = [this] { finish(); }});
    pause_.cancel();
    pause_ = engine::start_timer(*this, pause, [this] { if (dirt_.alpha > nearly_gone_) fades_.cancel(); });
    return true;
}

void rubbed_dirt::finish() const {
    play_effect("finish_clean", *dirt_.parent(), {dirt_.x, dirt_.y});
    sounds::play_sound("kitchen_get_goal");
    economy::earn(0.01);
    if (gone_) gone_();
}
