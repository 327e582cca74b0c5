// Which three ingredients a game is played for.
#pragma once

#include <vector>

namespace ingredients_puzzle {

// Those that the recipe notebook has asked for in the scene variable "ingredient_id_tab", which is spent by that; in
// place of missing ones some that the player owns few of. Always three different ones.
std::vector<int> retrieve_colors();

}  // namespace ingredients_puzzle
