// Ingredients and potions for coins, wherever the lab sells them. What is paid and what is gained are one write; whoever
// has too few coins is told so, and nothing changes.
#pragma once

#include "game/frame/def_potions.hpp"

namespace lab_purchase {
bool buy(const ingredient_def& ingredient);
bool buy(const potion_def& potion);
}  // namespace lab_purchase
