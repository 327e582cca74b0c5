/*
 * Shows one ingredient as a frame of a sprite and moves it about the grid. The fall changes y
 * frame by frame, while popping and mixing run as transitions, so both stop the fall first.
 * Popping shrinks only the picture, mixing scales the whole bubble. renew undoes a pop, so the
 * same object can be used again.
 */
#include "game/minigames/ingredients_puzzle/bubble.hpp"

#include <cmath>

#include "game/minigames/ingredients_puzzle/definitions.hpp"
#include "game/ui/ui_effects.hpp"

namespace ingredients_puzzle {

using engine::point;

bubble::bubble(const sheet& drawn) {
    const std::string file = table("folder").get<std::string>() + table("bubbles").get<std::string>();
    items["bubble"] = add_image({.sprite_data = file + ".json", .image = file + ".png", .no_autoplay = true}, *this,
                                drawn);
    picture_ = item<engine::sprite>("bubble");
}

int bubble::ingredient() const { return picture_->frame(); }
void bubble::set_ingredient(int id) { picture_->set_frame(id); }
bubble::sheet bubble::drawn() const { return picture_->sheet(); }

void bubble::pop() {
    stop_falling();
    create_transition("shrink", *picture_, {.x_scale = 0.1f, .y_scale = 0.1f, .time = popping,
                                            .on_complete = [this] { picture_->visible = false; }});
}

void bubble::renew(int ingredient, point at) {
    // The shrinking lasts as long as the grid waits before it calls this. Were it still running,
    // its end would hide the bubble again.
    cancel_transition("shrink");
    picture_->visible = true;
    picture_->set_scale(1);
    set_ingredient(ingredient);
    x = at.x, y = at.y;
}

void bubble::fall_to(float end_y) {
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this, end_y] {
        constexpr float part = 0.2f, least = 0.2f;
        // A fifth of the way left in each frame: from 40 points to 32, then 25.6. With less than 1
        // point to go, y lands exactly on the end, as the comparison below needs.
        const float step = (end_y - y) * part;
        y = step < least ? end_y : y + step;
        if (y == end_y) stop_falling();
    });
}

void bubble::stop_falling() { engine::events::stop_each_frame(*this, engine::events::moment::enter_frame); }

double bubble::mix(point knot, point to) {
    constexpr double gathering = 300, ms_a_point = 2;
    stop_falling();
    // 150 points from the knot take 300 ms, which makes 600 with the gathering.
    const double way = std::hypot(to.x - knot.x, to.y - knot.y) * ms_a_point;
    create_transition("to_center", *this, {.x = knot.x, .y = knot.y, .x_scale = 0.5f, .y_scale = 0.5f,
                                           .time = gathering, .shape = engine::easings::out_sine,
                                           .on_complete = [this, to, way] {
        create_transition("fix_pos", *this, {.x = to.x, .y = to.y, .x_scale = 1, .y_scale = 1, .time = way});
    }});
    return gathering + way;
}

void bubble::hint() {
    ui_effects::bounce(*picture_, {.times = {70, 70, 70, 40, 40}, .scales = {1, 0.7f, 1.2f, 0.9f, 1}});
}

}  // namespace ingredients_puzzle
