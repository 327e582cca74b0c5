/*
 * Shows one ingredient, dim at first, lit up once it is won, and at last flying to a place on the
 * screen. pop_in and show_won lead to the same look, but only pop_in starts the hovering. arrival_
 * marks the start of the flight: once it is set, is_under is false for any finger, and further
 * calls for the flight only learn the time left.
 */
#include "game/minigames/ingredients_puzzle/ingredient_button.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "game/display/turning_shine.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/sounds.hpp"

namespace ingredients_puzzle {

namespace easings = engine::easings;

namespace {
constexpr float glow = 0.4f;                   // the shine's alpha
}

ingredient_button::ingredient_button(int id) {
    add_item<turning_shine>("shine", *this, 63.0f).alpha = 0;
    const auto& def = def_ingredients::get(id);
    items["ingredient"] =
        add_image({.image = def.picture(), .width = def.width, .height = def.height, .scale = 0.5f}, *this);
    set_scale(0.8f);
    alpha = 0.5f;
}

void ingredient_button::pop_in(std::function<void()> then) {
    sounds::play_sound("ingredient_pop");
    item("shine")->alpha = glow;
    create_transition("pop_in", *this, {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 400, .shape = easings::out_quad,
                                        .on_complete = [this, then = std::move(then)] {
        hover(true);
        then();
    }});
}

void ingredient_button::show_won() {
    item("shine")->alpha = glow;
    alpha = 1;
    set_scale(1);
}

void ingredient_button::hover(bool on) {
    // Moves only the picture inside, which leaves the button's own x and y to the flight.
    if (on) create_transition("hover", *item("ingredient"), {.y = -3, .time = 3000, .shape = easings::continuous_loop,
                                                             .iterations = 0});
    else cancel_transition("hover");
}

bool ingredient_button::is_under(engine::point finger) const {
    constexpr float reach = 25;
    return !arrival_ && distance(item("ingredient")->content_bounds().centre(), finger) <= reach;
}

double ingredient_button::end_button_ingredient(engine::point to) {
    constexpr float ms_a_point = 7;
    const double now = engine::clock::game_ms();
    // Having left at 1000 for 700 ms, it answers 500 at 1200, and 0 once it has arrived.
    if (arrival_) return std::max(0.0, *arrival_ - now);
    hover(false);
    sounds::play_sound("reward_touch");
    // The goal is needed in the parent's coordinates, since x and y are counted in them.
    const engine::point goal = parent()->to_local(to), way{goal.x - x, goal.y - y};
    const double time = std::hypot(way.x, way.y) * ms_a_point;
    arrival_ = now + time;
    // A heading of 90 becomes -270, the same direction reached by turning the other way round.
    create_transition("fly", *this, {.x = goal.x, .y = goal.y, .rotation = heading_of(way) - 360, .x_scale = 0.6f,
                                     .y_scale = 0.6f, .time = time, .shape = easings::in_back,
                                     .on_complete = [this] { alpha = 0; }});
    return time;
}

}  // namespace ingredients_puzzle
