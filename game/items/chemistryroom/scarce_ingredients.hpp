// Three different ingredients by chance, mostly of those that the player has fewest of.
#pragma once

#include <vector>

std::vector<int> draw_scarce_ingredients(std::vector<int> chosen = {});  // their ids, after those chosen already
