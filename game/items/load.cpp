#include "game/items/load.hpp"

void items::load() {
    load_common();
    load_cafeteria();
    load_hall();
    load_wardrobe();
}
