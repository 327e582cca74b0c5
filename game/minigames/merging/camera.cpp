/*
 * Moves the dish under a fixed view by writing its x, y and scale. Dragging and reaching only set
 * a target, held within a circle round the view's middle, and step() eases the dish towards it. A
 * zoom drives position and scale by a transition instead, and step() waits until take_over() ends
 * it.
 */
#include "game/minigames/merging/camera.hpp"

#include <cmath>

#include "engine/stage.hpp"
#include "game/frame/heading.hpp"

namespace merging {

using engine::point;

camera::camera(game_object& dish) : dish_(dish) {
    dish.x = middle.x, dish.y = middle.y;
    dish.set_scale(look_->zoom);
}

bool camera::sees(point on_dish) const {
    constexpr float clear = 165, half_a_cell = 20;
    const point at = dish_.to_content(on_dish);
    const auto screen = engine::screen::play_area();
    return distance(at, middle) < clear && at.y > screen.y_min + half_a_cell && at.y < screen.y_max - half_a_cell;
}

void camera::step() {
    constexpr float pace = 0.25f;              // of the way, each step
    // The zoom's transition writes x and y meanwhile; easing here as well would fight it.
    if (is_zooming_) return;
    dish_.x += (target_.x - dish_.x) * pace;
    dish_.y += (target_.y - dish_.y) * pace;
}

point camera::held_in(point place) const {
    const float x = place.x - middle.x, y = place.y - middle.y, distance = std::hypot(x, y);
    // A place too far out is drawn back along its own direction: with the near look, one 760 to
    // the right of the middle gets part 0.5 and ends at 380.
    const float part = distance > look_->reach ? look_->reach / distance : 1;
    return {middle.x + x * part, middle.y + y * part};
}

void camera::grab(point finger) {
    finger_ = finger;
    grabbed_ = {dish_.x - look_->zoom * finger.x, dish_.y - look_->zoom * finger.y};
}

void camera::drag(point finger) {
    finger_ = finger;
    move_to({grabbed_.x + look_->zoom * finger.x, grabbed_.y + look_->zoom * finger.y});
}

point camera::reach(point finger) {
    const bool flat = engine::screen::play_area().height() <= engine::content_height;
    const float x = finger.x - middle.x, y = (finger.y - middle.y) * (flat ? 1.2f : 1);
    const float distance = std::hypot(x, y);
    if (distance <= 145 * look_->edge) return dish_.to_local(finger);

    constexpr float travel = 10;
    const point way{x / distance, y / distance};
    const float out = 185 * look_->edge * (flat ? 0.8f : 1);
    // Counted from where the dish is now, not from the old target, so a step covers a quarter of
    // 10, a steady 2.5 points, until held_in() stops it.
    move_to({dish_.x - travel * way.x, dish_.y - travel * way.y});
    return dish_.to_local({middle.x + out * way.x, middle.y + out * way.y});
}

// The dish goes on from where it is, also with a finger that was there all the time.
void camera::take_over() {
    is_zooming_ = false;
    target_ = place();
    // `grabbed_` was reckoned with the old zoom; kept as it is, it would make the dish jump at the
    // next drag.
    grab(finger_);
}

void camera::zoom_out(bool on) {
    look_ = on ? &far : &near;
    is_zooming_ = true;
    // look_ has changed already, so it is the new look's reach that limits the target.
    target_ = held_in(place());
    dish_.create_transition("zoom", dish_, {.x = target_.x, .y = target_.y, .x_scale = look_->zoom,
                                            .y_scale = look_->zoom, .time = 750, .shape = engine::easings::out_sine,
                                            .on_complete = [this] { take_over(); }});
}

}  // namespace merging
