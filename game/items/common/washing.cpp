#include "game/items/common/washing.hpp"

#include <cmath>

#include "game/rooms/hero_item.hpp"

void wash_hands_at(room_item& basin, std::function<bool(const hero_item&)> reaches) {
    auto wash = [reaches = std::move(reaches)](room_item& held) {
        hero_item* hero = held.as_hero();
        if (!hero || !reaches(*hero)) return;
        hero->x_scale = std::abs(hero->x_scale);      // to the water
        hero->character.set_animation_mode("wash_hands");
    };
    basin.after_insert = [&basin, wash](room_item& held, bool restoring) {
        if (!restoring) return wash(held);
        basin.create_timer(held.idx, 0, while_alive(basin, held, [&held, wash] { wash(held); }));
    };
}
