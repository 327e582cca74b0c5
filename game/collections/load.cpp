#include "game/collections/load.hpp"

#include "game/collections/album/album_game.hpp"

void collections::load() { album_game::define(); }
