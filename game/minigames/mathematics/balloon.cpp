/*
 * Builds a balloon from pictures and animates its stages: popping in on the shelf, then flying off
 * the top or into the corner. The menu starts the first two; both flights use the transition name
 * "fly" and begin wherever the balloon stands.
 */
#include "game/minigames/mathematics/balloon.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/breathe.hpp"
#include "game/ui/edge_place.hpp"

namespace mathematics {

namespace easings = engine::easings;

// Only a reference to the operation is kept, so it must outlive the balloon.
balloon::balloon(const operation& of) : of(of) {
    idx = "balloon_" + of.name;
    for (const auto& [part, at] : definitions::get().balloon) {
        // For number 2 and the part "full" the picture is "balloon2_full".
        auto& drawn = add_item<engine::image>(part, *this, picture("balloon" + std::to_string(of.number) + "_" + part));
        drawn.x = at.x, drawn.y = at.y;
    }
}

void balloon::pop_in(double delay, std::function<void()> popped) {
    set_scale(0.001f);
    create_transition("pop_in", *this, {
        .x_scale = 1, .y_scale = 1, .time = 800, .delay = delay, .shape = easings::out_bounce,
        .on_start = [] { sounds::play_sound("math_start_baloons"); },
        .on_complete = [this, popped = std::move(popped)] {
            // Breathing begins once the balloon has its full size, and the caller hears of it
            // afterwards.
            breathe(*this);
            popped();
        }});
}

void balloon::fly_off(double delay) {
    // The top edge is converted to the parent's coordinates. As the balloon's origin is the end of
    // its string, reaching the edge takes the whole balloon out of view.
    const float up = parent()->to_local({0, engine::screen::play_area().y_min}).y;
    create_transition("fly", *this, {.x = x + engine::random_float(-5, 5), .y = up, .time = 1200, .delay = delay,
                                     .shape = easings::in_sine, .on_complete = [this] { visible = false; }});
}

void balloon::fly_to_corner() {
    const engine::point corner = edge_place{.right = 45, .top = 140}.point();
    // The time grows with the way: 300 points take 450 ms.
    const double time = 150 + std::hypot(corner.x - x, corner.y - y);
    create_transition("fly", *this, {.x = corner.x, .y = corner.y, .time = time, .shape = easings::in_out_sine,
                                     .on_complete = [this] {
        // Started on arrival, so that y + 5 is measured from the corner.
        create_transition("hover", *this, {.y = y + 5, .time = 2500, .shape = easings::continuous_loop,
                                           .iterations = 0});
    }});
    ui_effects::bounce(*this, {.times = {1250, 1250}, .scales_x = {1.02f, 0.97f}, .scales_y = {0.97f, 1.02f},
                               .loop = true});
}

}  // namespace mathematics
