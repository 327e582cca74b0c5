// The chemistry lab's offers: some ingredients or a potion, or what the player has just made once more.
#pragma once

#include "game/popups/popup.hpp"

namespace chemistry_offers {

// data: icons, a picture {name, width, height} for each ingredient.
bool ingredients(popup& made);
bool double_ingredients(popup& made);

bool double_potion(popup& made);  // data: icon

}  // namespace chemistry_offers
