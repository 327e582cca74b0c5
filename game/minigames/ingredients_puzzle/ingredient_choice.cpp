/*
 * Turns the scene variable "ingredient_id_tab" into the colours of one game: duplicates and
 * surplus entries are dropped in order, and draw_scarce_ingredients gets what remains.
 */
#include "game/minigames/ingredients_puzzle/ingredient_choice.hpp"

#include <algorithm>

#include "engine/scenes.hpp"
#include "game/items/chemistryroom/scarce_ingredients.hpp"

namespace ingredients_puzzle {

namespace {

constexpr std::size_t tubes = 3;

std::vector<int> asked_for() {
    constexpr auto variable = "ingredient_id_tab";
    std::vector<int> chosen;
    for (const int id : engine::scenes::variable(variable))
        if (chosen.size() < tubes && std::ranges::find(chosen, id) == chosen.end()) chosen.push_back(id);
    // Cleared after reading, so a later game does not get the same request.
    engine::scenes::set_variable(variable, nullptr);
    return chosen;
}

}  // namespace

std::vector<int> retrieve_colors() { return draw_scarce_ingredients(asked_for()); }

}  // namespace ingredients_puzzle
