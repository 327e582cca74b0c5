/*
 * Runs an eel through a chain of sprite sequences. The sprite's phases report loops and ends,
 * these lead to a random choice among the successors in the table, and a timer then starts the
 * chosen sequence, at once or after a pause.
 */
#include "game/collections/aquarium/garden_eel.hpp"

#include "engine/clock.hpp"
#include "game/collections/aquarium/def_aquarium.hpp"
#include "game/frame/utils/helpers.hpp"

garden_eel::garden_eel(int fish) : tank_fish(fish) {
    sprite_.anchor_y = 1;
    sprite_.on_sprite = [this](engine::sprite::phase phase) { on_sprite(phase); };
    set_animation("kuku");
}

void garden_eel::set_animation(const std::string& name) {
    const auto& animation = aquarium::get_eel_animation(name);
    x = animation.offset_x * x_scale, y = animation.offset_y;
    sprite_.set_sequence(name);
    sprite_.play();
}

void garden_eel::on_sprite(engine::sprite::phase phase) {
    constexpr int shortest = 3, longest = 5;  // loops
    using enum engine::sprite::phase;
    if (phase == began) loops_ = 0;
    // A looping sequence is left after 3 loops with a chance of 1/2, after 4 or 5 with 1/4 each.
    if (phase == loop && ++loops_ >= shortest && (loops_ >= longest || engine::random_int(0, 1) == 1)) move_on();
    if (phase == ended) move_on();
}

void garden_eel::move_on() {
    const auto& now = aquarium::get_eel_animation(sprite_.sequence());
    const auto& next = now.next_animations[std::size_t(engine::random_int(0, int(now.next_animations.size()) - 1))];
    // Turned before the next sequence is set, as that multiplies its offset by `x_scale`: an
    // offset of 4 becomes -4 when it looks left.
    if (now.waits) x_scale = float(utils::random_sign());
    // `next` may be held by reference until the timer fires, since the table of animations is
    // static and does not change.
    create_timer("next_animation", now.waits ? engine::random_int(1000, 3000) : 0, [this, &next] { set_animation(next); });
}
