#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/washing.hpp"
#include "game/rooms/hero_item.hpp"

namespace cafeteria {

namespace {

constexpr float beside_the_spout = -5;     // x from which a hero reaches the water

// The whale's tail needs room, and so does what lies down.
float room_at_the_tail(const room_item& item) {
    if (item.id.starts_with("toothbrush")) return 25;
    return item.id == "toothpaste" ? 20 : 15;
}

}  // namespace

void add_bathroom_container_functions(room_item& whale) {
    whale.on_insert = [](room_item& item, bool, float, float right) {
        if (item.as_hero()) return insert_place{};
        return insert_place{.right_w = right + room_at_the_tail(item)};
    };
    wash_hands_at(whale, [](const hero_item& hero) { return hero.x > beside_the_spout; });
}

}  // namespace cafeteria
