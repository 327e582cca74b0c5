#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/washing.hpp"
#include "game/rooms/hero_item.hpp"

namespace chemistryroom {

namespace {

constexpr float open_from = 60;            // right of it one sees down to the cupboard's floor
constexpr float basin_until = -55;         // as far as a hero reaches the water

}  // namespace

void add_left_container_functions(room_item& cupboard) {
    auto& lowest = cupboard.control_data.insert_bounds->visible_y;
    auto x_of = [&cupboard](const room_item& item) { return cupboard.to_local(item.to_content({})).x; };
    cupboard.on_insert = [x_of, &lowest, in_basin = lowest](room_item& item) {
        lowest = x_of(item) > open_from ? 0 : in_basin;
        return insert_place{};
    };
    // Behind the still only heroes are tall enough to be seen.
    cupboard.cant_insert = [x_of](room_item& item) {
        return !item.as_hero() && x_of(item) > basin_until && x_of(item) <= open_from;
    };
    wash_hands_at(cupboard, [](const hero_item& hero) {
        return hero.x < basin_until && hero.character.potion_mode.empty();
    });
}

}  // namespace chemistryroom
