#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/washing.hpp"
#include "game/rooms/hero_item.hpp"

namespace chemistryroom {

namespace {

constexpr float open_from = 60;            // right of it one sees into the cupboard, down to its floor
constexpr float basin_until = -55;         // as far as a hero reaches the water

}  // namespace

void add_left_container_functions(room_item& cupboard) {
    auto& lowest = cupboard.control_data.insert_bounds->visible_y;
    cupboard.on_insert = [&cupboard, &lowest, behind_doors = lowest](room_item& item) {
        lowest = cupboard.to_local(item.to_content({})).x > open_from ? 0 : behind_doors;
        return insert_place{};
    };
    wash_hands_at(cupboard, [](const hero_item& hero) {
        return hero.x < basin_until && hero.character.potion_mode.empty();
    });
}

}  // namespace chemistryroom
