#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/washing.hpp"
#include "game/rooms/hero_item.hpp"

namespace cafeteria {

namespace {

constexpr float beside_the_spout = -5;     // x from which a hero reaches the water

}  // namespace

void add_bathroom_container_functions(room_item& whale) {
    whale.on_insert = [](room_item& item, bool, float, float right) {
        if (item.as_hero()) return insert_place{.left_w = 2, .right_w = 30};  // with their hems inside
        return insert_place{.right_w = right + item.properties.value("room_at_the_tail", 15.0f)};
    };
    wash_hands_at(whale, [](const hero_item& hero) { return hero.x > beside_the_spout; });
}

}  // namespace cafeteria
