#include "game/collections/album/fish_offer.hpp"

#include "game/collections/def_fish.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/rooms/def_shop_items.hpp"

void fish_offer::show(int fish, album_game& game, engine::mortal& owner, std::function<void()> bought) {
    const auto& def = *def_fish::find(fish);
    const auto& [offset_x, offset_y, scale, lock_x, lock_y] = def.popup;
    const auto& icon = def.album_icon_big;
    const auto* sold = def_shop_items::fish(fish);
    const auto buy = [fish, bought = std::move(bought)] {
        if (album::buy_fish(fish)) bought(), album::refresh_tab_marks();
    };
    lib_popups::show_popup("fish_locked", {
        .price = sold ? sold->price : 0,
        .data = {{"icon", {{"image", album::pictures + "fish/" + icon.image}, {"width", icon.width},
                           {"height", icon.height}, {"x", offset_x}, {"y", offset_y}, {"scale", scale}}},
                 {"lock_x", lock_x}, {"lock_y", lock_y}},
        .owner = owner,
        .callback = [&game, fish](int) { game.show_page(album::get_fish_page(fish)); },
        .pay_callback = sold ? buy : std::function<void()>()});
}
