/*
 * Builds a find out of shadow, shine and item, and starts the transitions that keep it alive. The
 * constructor does all the work: add_shine and hover run for each find, while sparkle runs for
 * special ones, which are also worth double. After that sparkle calls itself again from the end of
 * its own transitions.
 */
#include "game/minigames/crossy/pickup.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "game/display/turning_shine.hpp"

namespace crossy {

using engine::easings::in_out_sine;

pickup::pickup(const definitions& def, const definitions::pickup& look, int level_points)
    : worth(look.special ? 2 * level_points : level_points) {
    auto& shadow = add_image(look.shadow, *this);
    shadow.x = look.offset.x, shadow.y = look.offset.y;
    add_shine(def);
    auto& item = add_image(look.item, *this);
    hover(item, shadow, look.stretch);
    if (!look.special) return;
    auto& star = add_image({.image = def.file("pickup_shine"), .width = 10, .height = 10}, *this);
    sparkle(star, look.item.width, look.item.height);
}

void pickup::add_shine(const definitions& def) {
    auto& shine = def.christmas ? add<turning_shine>(63.0f, def.file("christmas/xmas_shine")) : add<turning_shine>(59.0f);
    shine.alpha = def.christmas ? 0.8f : 0.2f;
    if (def.christmas) shine.blend = engine::blend_mode::normal;
    shine.set_scale(0.25f);
    create_transition("appear", shine, {.x_scale = 1, .y_scale = 1, .time = 625, .shape = engine::easings::in_sine});
}

// Down with a wide shadow, up with a narrow one.
void pickup::hover(engine::display_object& item, engine::display_object& shadow, engine::point stretch) {
    // Item and shadow share the same length and shape, so height and shadow width stay in step.
    constexpr double time = 800;
    item.y = 2;
    create_transition("item", item, {.y = -2, .time = 2 * time, .shape = engine::easings::continuous_loop,
                                     .iterations = 0});
    create_transition("shadow", shadow, {.x_scale = stretch.x, .y_scale = stretch.y, .time = 2 * time,
                                         .shape = engine::easings::continuous_loop, .iterations = 0});
}

// Twinkles here and there, never twice in the same place.
void pickup::sparkle(engine::display_object& star, float width, float height) {
    // For a width of 48 the next spot is a whole number from -18 to 18, at least 6 from the last.
    // The distance comes from the width for both axes: a height of 7 allows just -2 to 2, so after
    // 100 tries the last draw is taken.
    const auto elsewhere = [apart = width / 8](float from, float size) {
        const int most = static_cast<int>(size * 3 / 8);
        float next = from;
        for (int tries = 0; tries < 100 && std::abs(next - from) < apart; ++tries)  // a flat thing has no elsewhere
            next = static_cast<float>(engine::random_int(-most, most));
        return next;
    };
    star.x = elsewhere(star.x, width), star.y = elsewhere(star.y, height);
    star.alpha = 0;
    star.set_scale(0.001f);
    create_transition("sparkle", star, {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 700, .shape = in_out_sine,
                                        .on_complete = [this, &star, width, height] {
        // 700 ms in and 200 ms out, then the next twinkle picks a new place while the star can't
        // be seen.
        create_transition("sparkle", star, {.alpha = 0, .x_scale = 1.5f, .y_scale = 1.5f, .time = 200,
                                            .on_complete = [=, this, &star] { sparkle(star, width, height); }});
    }});
}

}  // namespace crossy
