#include "game/rooms/hero_item.hpp"

namespace {

constexpr float beside_the_spout = -5;     // x from which a hero reaches the water

// The water comes from the left.
bool faces_the_water(room_item& held) {
    hero_item* hero = held.as_hero();
    return hero && hero->get_char_direction() == int(char_facing::left);
}

void wash_hands(room_item& held) {
    if (faces_the_water(held) && held.x > beside_the_spout) held.as_hero()->character.set_animation_mode("wash_hands");
}

// The whale's tail needs room, and so does what lies down.
float room_at_the_tail(const room_item& item) {
    if (item.id.starts_with("toothbrush")) return 25;
    return item.id == "toothpaste" ? 20 : 15;
}

}  // namespace

void add_bathroom_container_functions(room_item& whale) {
    whale.on_insert = [](room_item& item, bool, float, float right) {
        if (faces_the_water(item)) return insert_place{};
        return insert_place{.right_w = right + room_at_the_tail(item)};
    };
    whale.after_insert = [&whale](room_item& held, bool restoring) {
        if (!restoring) return wash_hands(held);
        whale.create_timer(held.idx, 0, while_alive(whale, held, [&held] { wash_hands(held); }));
    };
}
