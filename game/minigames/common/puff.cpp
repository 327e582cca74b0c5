/*
 * Plays a puff on a picture that the caller provides, with overlapping transitions for growth,
 * fading in and fading out.
 */
#include "game/minigames/common/puff.hpp"

#include "engine/clock.hpp"
#include "engine/transitions.hpp"
#include "game/frame/utils/helpers.hpp"

void puff(engine::picture& picture, const puff_look& look, double delay, std::function<void()> gone) {
    // A roll of 40 percent gives a size of 0.4, and the picture grows towards it from 0.3.
    const float size = float(engine::random_int(look.smallest, look.largest)) / 100;
    const auto drift = [&look] { return look.drift * float(utils::random_sign()); };
    picture.rotation = float(engine::random_int(1, 360));
    picture.set_scale(0.75f * size);
    picture.alpha = 0;
    engine::start_transition(picture, {.x = picture.x + drift(), .y = picture.y + drift(), .x_scale = size,
                                       .y_scale = size, .time = 1000, .delay = delay});
    engine::start_transition(picture, {.alpha = look.alpha, .time = 250, .delay = delay});
    // This fade ends 750 ms after the delay, but growth and drift are set for 1000. They are
    // cancelled before gone is called, so that they can't go on moving a picture that it may put
    // to another use.
    engine::start_transition(picture, {.alpha = 0, .time = 250, .delay = delay + 500,
                                       .on_complete = [&picture, gone = std::move(gone)] {
        engine::cancel_transitions(picture);
        gone();
    }});
}
