// Tells what a fish costs that isn't the player's yet, and which page of the album gives it.
#pragma once

#include "game/collections/album/album_game.hpp"

namespace fish_offer {

// `bought` runs after it was; `owner`: who is told.
void show(int fish, album_game& game, engine::mortal& owner, std::function<void()> bought);

}  // namespace fish_offer
