/*
 * Sells a set of ingredients at price 0: a tap reaches `buy` through the base class, the offer
 * does the selling and then calls deliver(), which hands over the goods and renews the offer.
 */
#include "game/collections/potions_shop/video_basket.hpp"

#include "game/collections/potions_shop/def_potions_shop.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/price_button.hpp"

namespace potions_shop {

// add_drawing() runs while offer_ is still being made, so it must not use it.
video_basket::video_basket() : offer_(*this, add_drawing()) {
    add_price(price_button_look(0));
    buy = [this] { offer_.sell(0, [this] { deliver(); }); };
}

engine::group& video_basket::add_drawing() {
    auto& drawing = add<engine::group>();
    drawing.set_scale(table("basket").at("scale"));
    drawing.y = table("basket").at("y");
    engine::group* inside = nullptr;
    // The part without an image marks where the ingredients lie between the drawn parts. The list
    // must hold one, as its group is returned by reference.
    for (const auto& part : engine::files::data("data/parts.json").at("rooms/chemistryroom/basket_ingredients"))
        if (part.contains("image")) add_image(part, drawing);
        else inside = &drawing.add<engine::group>();
    return *inside;
}

void video_basket::deliver() {
    sounds::play_sound("buy_item");
    // These are the pictures of the present offer, so they are handed over before renew() changes
    // it.
    for (const auto& each : offer_.all()) got(*each.kind, *each.picture);
    offer_.renew();
}

}  // namespace potions_shop
