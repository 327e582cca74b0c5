/*
 * Calls the ten loaders one after another; a new folder needs its call here.
 */
#include "game/items/load.hpp"

void items::load() {
    load_artroom();
    load_biologyroom();
    load_common();
    load_cafeteria();
    load_chemistryroom();
    load_classroom();
    load_gym();
    load_hall();
    load_musicroom();
    load_wardrobe();
}
