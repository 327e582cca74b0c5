/*
 * Registers the scenes of the album and the shops, and plugs functions of this folder into hooks
 * of the services and the album mark.
 */
#include "game/collections/load.hpp"

#include "game/collections/album/album_game.hpp"
#include "game/collections/album/album_packets.hpp"
#include "game/collections/coin_shop/coin_shop_scene.hpp"
#include "game/collections/coin_shop/lib_exit_shop_ad.hpp"
#include "game/collections/potions_shop/potions_shop_game.hpp"
#include "game/frame/services/collections.hpp"
#include "game/popups/tabs/tabbed_scene.hpp"
#include "game/ui/album_mark.hpp"

void collections::load() {
    tabbed_scene::define<album_game>("scene_album");
    tabbed_scene::define<potions_shop_game>("scene_potions_shop", {.keeps_suits = true});
    coin_shop_scene::define();
    // Only the function is handed over here; the ad's rotation and its own hook are set up when it
    // is called.
    services::lib_exit_shop_ad.load = lib_exit_shop_ad::load;
    album_mark::what_waits = album::what_waits;
    album_mark::packet_due_in = album::packet_due_in;
    load_aquarium();
}
