/*
 * Builds something that floats out of a wake and the picture of the thing itself, in that order,
 * so that the wake lies underneath. The rings of the wake run by transitions and need no update.
 */
#include "game/minigames/crossy/floating_obstacle.hpp"

namespace crossy {

// The look is kept as a reference, so the definitions must outlive the obstacle.
floating_obstacle::floating_obstacle(const definitions& def, const definitions::floating& look) : look(look) {
    add_wake(def);
    items["obstacle_item"] = add_image(look.item, *this);
    half_width = width() / 2;
}

void floating_obstacle::add_wake(const definitions& def) {
    constexpr float spread = 17;
    const float stern = look.item.width / 2;
    add_image({.path = engine::corners{.y3 = spread, .y4 = -spread}, .image = def.file("water_track"),
               .width = 97 * look.wake_scale.x, .height = 38 * look.wake_scale.y, .x = stern + 10, .alpha = 0.8f},
              *this);

    // Rings that wander off one after the other.
    constexpr double time = 3000;
    // Each ring starts further along the same 3 s: with three of them at 0, 1000 and 2000 ms.
    // Without waves the loop doesn't run, and nothing is divided by 0.
    for (int line = 0; line < look.waves; ++line) {
        auto& wave = add_image({.image = def.file("water_track_line"), .width = 14, .height = 31,
                                .x = stern - 15, .alpha = 0.6f, .scale = 0.6f}, *this);
        engine::start_transition(wave, {.x = wave.x + 10.0f * float(look.waves), .alpha = 0, .x_scale = 0.8f,
                                        .y_scale = 1.4f, .time = time, .iterations = 0})
            .advance(line * time / look.waves);
    }
}

// Only the picture shrinks, by 5%; the wake keeps its size.
void floating_obstacle::squash() {
    create_transition("squash", *items["obstacle_item"], {.x_scale = 0.95f, .y_scale = 0.95f, .time = 200,
                                                          .shape = engine::easings::continuous_loop});
}

}  // namespace crossy
