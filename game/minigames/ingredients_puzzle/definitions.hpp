// The ingredients puzzle as designers describe it in "data/minigames/chemistry/ingredients_puzzle.json": pictures, places
// and the colours of the liquids.
#pragma once

#include <string>
#include <vector>

#include "game/display/image_def.hpp"

namespace ingredients_puzzle {

const engine::json& table(std::string_view section);
std::vector<image_def> pictures(std::string_view section);
void put(engine::display_object& object, const engine::json& place);  // {x, y}

struct liquid {
    engine::colour fill, top;

    static liquid of(int ingredient);
};

}  // namespace ingredients_puzzle
