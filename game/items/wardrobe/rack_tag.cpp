/*
 * Shows what a piece costs, that it can be had for a video, or that its rent is running, and
 * starts the payment when tapped. A touch goes to the scrolling row first; one that the row leaves
 * alone goes through the bounce to press, which gathers the purchase and passes it to offer or to
 * take_coins.
 */
#include "game/items/wardrobe/rack_tag.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/purchase.hpp"
#include "game/items/common/price_button.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/payment.hpp"

namespace wardrobe {

namespace {

// The result of find is followed unchecked, so the piece must exist in the shop's list.
const def_shop_items::shop_item& row(const clothes& kind, int piece) {
    return *def_shop_items::find("clothes", kind.list, piece);
}

image_button_params tag_look(const clothes& kind, int piece, bool offered) {
    // A running rent is tested first, so it shows the clock even if the piece is on offer as well.
    if (kind.is_rented(piece)) return {.defaultFile = {dirs_def::buttons + "clock_lock.png"}, .width = 26, .height = 20};
    if (!offered) return price_look(row(kind, piece).price, {34, 14});
    return {.defaultFile = {"images/album/album_price_button.png"}, .width = 34, .height = 14,
            .default_icon = {{.image = dirs_def::popups + "video_icon.png", .width = 9, .height = 8.7f, .y = -0.25f}},
            .ad_icon = {{.image = dirs_def::popups + "ad_icon.png", .width = 13.2f, .height = 10.4f, .y = 8.75f}}};
}

}  // namespace

// The look and asks_ are settled once, here. When a piece becomes rented, or goes on or off offer,
// it needs a new tag, which the slider makes in add_tag.
rack_tag::rack_tag(room_item& rack, engine::scroll_view& row, const clothes& kind, int piece, bool offered)
    : image_button(tag_look(kind, piece, offered)), rack_(rack), row_(row), kind_(kind), piece_(piece),
      asks_(offered || kind.is_rented(piece)) {
    name = "button_coin";
    touch = [this](const engine::touch_event& event) { return on_touch(event); };
}

bool rack_tag::on_touch(const engine::touch_event& event) {
    if (!rack_.enabled || !is_held(event) || row_.takes_over(event)) return true;
    pay_after_bounce(event, *this, rack_, [this] { press(); });
    return true;
}

void rack_tag::press() {
    const auto& item = row(kind_, piece_);
    const engine::json laid_out = {{"image", kind_.picture(piece_)}};
    // gain and rent hold the list and the number by value and not the tag, which the slider
    // destroys when it renews its tags. The end of the rent is read at the press, so it is up to
    // date even on an old tag.
    const purchase piece{
        .popup = "timed_clothes", .video = "clothes_unlock_video", .price = item.price,
        .rented_until = lib_database::rented_item_end_time("clothes", kind_.list, piece_),
        .data = {{"kind", kind_.list}, {"id", piece_}, {"fix_holes", item.fix_holes},
                 {"icon", item.outline_icon.is_null() ? laid_out : item.outline_icon}},
        .item = item.name.empty() ? "wardrobe_item" : item.name,
        .video_kind = "Rent clothes", .video_details = {{"clothes_kind", kind_.list}}, .video_item = std::string(kind_.list),
        .gain = [list = kind_.list, id = piece_] { lib_database::save_owned_item("clothes", list, id); },
        .rent = [list = kind_.list, id = piece_] { lib_database::save_rented_item("clothes", list, id); },
        .bought = changed};
    asks_ ? offer(row_, piece) : take_coins(piece);
}

}  // namespace wardrobe
