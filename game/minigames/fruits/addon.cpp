/*
 * Shows one thing to wear and runs its small movements, while lies records where it is. The owner
 * calls pick_up(), then let_go(), which leaves the thing in the air; the landed callback has to
 * settle what comes next, such as come_alive() on the fruit.
 */
#include "game/minigames/fruits/addon.hpp"

namespace fruits {

namespace easings = engine::easings;

addon::addon(int set, int number)
    : set(set), number(number), is_hand_(definitions::get().sets[std::size_t(set - 1)].are_hands) {
    // Both numbers count from 1, the lists from 0.
    image_def def = definitions::get().sets[std::size_t(set - 1)].addons[std::size_t(number - 1)];
    // Eyes stay still until come_alive() plays them.
    def.no_autoplay = true;
    picture_ = dynamic_cast<engine::picture&>(add_image(def, *this));
    if (is_hand_) picture_->move_anchor(0.05f, 0.95f);           // the wrist

    // Small ones are for small fingers, too.
    constexpr float finger = 40;
    auto& area = add<engine::rectangle>(std::max(finger, width()), std::max(finger, height()));
    area.visible = false, area.hit_testable = true;
}

engine::point addon::held_by() const {
    constexpr float inside = 5;
    if (!is_hand_) return {};
    // 5 points in from the lower left corner: a hand of 60 by 80 gives (-25, 35), or (25, 35) when
    // x_scale is -1.
    return {picture_->x_scale * (inside - width() / 2), height() / 2 - inside};
}

void addon::pick_up() {
    lies = place::hand;
    if (auto* eyes = dynamic_cast<engine::sprite*>(picture_.get())) eyes->pause(), eyes->set_frame(1);
    cancel_transition("wave");
    // A hand caught in the middle of its wave would otherwise stay tilted.
    picture_->rotation = 0;
    create_transition("size", *this, {.x_scale = 1.06f, .y_scale = 1.06f, .time = 250, .shape = easings::out_sine});
}

void addon::let_go(engine::point to, std::function<void()> landed) {
    lies = place::air;
    create_transition("size", *this, {.x_scale = 1, .y_scale = 1, .time = 250, .shape = easings::out_sine});
    create_transition("fly", *this, {.x = to.x, .y = to.y, .time = 250, .on_complete = std::move(landed)});
}

void addon::come_alive() {
    lies = place::fruit;
    if (auto* eyes = dynamic_cast<engine::sprite*>(picture_.get())) eyes->play();
    if (is_hand_) wave();
}

void addon::wave(std::size_t step) {
    constexpr struct { float angle; double time; } steps[] = {{-2, 250}, {1, 200}, {-1, 150}, {0, 100}};
    // Each step starts the next one; after the fourth the hand is back at 0, 700 ms after it
    // began.
    if (step == std::size(steps)) return;
    create_transition("wave", *picture_, {.rotation = steps[step].angle, .time = steps[step].time,
                                          .on_complete = [this, step] { wave(step + 1); }});
}

}  // namespace fruits
