/*
 * Moves an ingredient into a device in two steps of 500 ms each. It first glides over the opening,
 * then changes to the layer named there and sinks. let_in() runs between the two and start() after
 * the second, so a derived device begins its work with the ingredient in place.
 */
#include "game/minigames/potion_making/device.hpp"

namespace potion_making {

using engine::easings::in_out_sine;

device::device(lab_table& table, int number, opening top)
    : table_(table), look_(table.recipe.ingredients[std::size_t(number - 1)]), top_(top) {}

void device::take(game_object& ingredient) {
    layers["front"]->insert_in_place(ingredient);
    items["ingredient"] = ingredient;
    ingredient_ = ingredient;
    create_transition("ingredient", ingredient, {
        .x = 0, .y = top_.y_over, .x_scale = top_.scale_over, .y_scale = top_.scale_over, .time = 500,
        .shape = in_out_sine, .on_complete = [this] {
            layers[top_.layer]->insert(*ingredient_);
            let_in();
            create_transition("ingredient", *ingredient_, {
                .y = top_.y_inside, .x_scale = top_.scale_inside, .y_scale = top_.scale_inside, .time = 500,
                .shape = in_out_sine, .on_complete = [this] { start(); }});
        }});
}

}  // namespace potion_making
