#include "game/collections/load.hpp"

#include "game/collections/album/album_game.hpp"
#include "game/collections/potions_shop/potions_shop_game.hpp"

void collections::load() {
    album_game::define();
    potions_shop_game::define();
}
