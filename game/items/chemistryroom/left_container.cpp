#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/washing.hpp"
#include "game/rooms/hero_item.hpp"

namespace chemistryroom {

namespace {

constexpr float basin_until = -55;         // as far as a hero reaches the water

}  // namespace

void add_left_container_functions(room_item& cupboard) {
    // One stands behind it, where only heroes are tall enough to be seen. What is let go over the basin goes in there.
    cupboard.cant_insert = [](room_item& item, engine::point) { return !item.as_hero(); };
    wash_hands_at(cupboard, [](const hero_item& hero) {
        return hero.x < basin_until && hero.character.potion_mode.empty();
    });
}

void add_left_floor_container_functions(room_item& shelf) {
    constexpr float deep_from = 60;
    shelf.on_insert = [&shelf, usual = shelf.control_data.insert_bounds->visible_y](room_item& item) {
        const bool is_deep = shelf.to_local(item.to_content({})).x > deep_from;
        shelf.control_data.insert_bounds->visible_y = is_deep ? std::optional(0.0f) : usual;
        return insert_place{};
    };
}

}  // namespace chemistryroom
