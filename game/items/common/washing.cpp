#include "game/items/common/washing.hpp"

#include "game/rooms/hero_item.hpp"

bool faces_the_water(room_item& held) {
    hero_item* hero = held.as_hero();
    return hero && hero->get_char_direction() == int(char_facing::left);
}

void wash_hands_at(room_item& basin, std::function<bool(const hero_item&)> reaches) {
    auto wash = [reaches = std::move(reaches)](room_item& held) {
        if (faces_the_water(held) && reaches(*held.as_hero()))
            held.as_hero()->character.set_animation_mode("wash_hands");
    };
    basin.after_insert = [&basin, wash](room_item& held, bool restoring) {
        if (!restoring) return wash(held);
        basin.create_timer(held.idx, 0, while_alive(basin, held, [&held, wash] { wash(held); }));
    };
}
