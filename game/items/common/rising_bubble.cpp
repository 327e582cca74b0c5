/*
 * Runs three transitions side by side on one image: it grows, trembles and rises. Growth takes
 * three quarters of the way, so with a time of 2000 ms the bubble is full-sized at 1500, and the
 * end of the rise calls `on_top`.
 */
#include "game/items/common/rising_bubble.hpp"

#include "engine/clock.hpp"
#include "engine/transitions.hpp"

engine::image& add_bubble(engine::group& in, rising_bubble how) {
    auto& bubble = in.add<engine::image>("images/aquarium/water_bubble.png", 20, 20);
    bubble.x = how.from.x, bubble.y = how.from.y;
    bubble.set_scale(0.25f);
    // A delayed bubble stays hidden until its growth starts, or it would hang at the bottom
    // waiting.
    bubble.visible = how.delay <= 0;
    engine::start_transition(bubble, {.x_scale = how.size, .y_scale = how.size, .time = 0.75 * how.time,
                                      .delay = how.delay, .on_start = [&bubble] { bubble.visible = true; }});
    engine::start_transition(bubble, {.x = engine::random_float(0.25f, 0.5f), .time = 400, .delay = how.delay,
                                      .shape = engine::easings::continuous_loop, .iterations = 0, .relative = true});
    // `on_top` is called unchecked, so it must never be empty.
    engine::start_transition(bubble, {.y = how.top, .time = how.time, .delay = how.delay,
                                      .on_complete = [&bubble, on_top = std::move(how.on_top)] { on_top(bubble); }});
    return bubble;
}
