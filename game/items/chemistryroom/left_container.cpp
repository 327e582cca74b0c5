#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/washing.hpp"
#include "game/rooms/hero_item.hpp"

namespace chemistryroom {

namespace {

constexpr float basin_until = -55;         // as far as a hero reaches the water

}  // namespace

void add_left_container_functions(room_item& cupboard) {
    // Beside the basin one stands behind it, where only heroes are tall enough to be seen.
    cupboard.cant_insert = [&cupboard](room_item& item, engine::point at) {
        return !item.as_hero() && cupboard.to_local(at).x > basin_until;
    };
    wash_hands_at(cupboard, [](const hero_item& hero) {
        return hero.x < basin_until && hero.character.potion_mode.empty();
    });
}

}  // namespace chemistryroom
