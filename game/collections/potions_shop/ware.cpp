/*
 * Lets a thing on a scrolling shelf be bought by a tap, while a pull that starts on it still moves
 * the shelf. The touch handler belongs to the whole ware, and the price in front takes no touches
 * of its own. stand_on() must have named the shelf before the first touch comes, as on_touch()
 * relies on it.
 */
#include "game/collections/potions_shop/ware.hpp"

#include "engine/held_touch.hpp"
#include "game/collections/potions_shop/def_potions_shop.hpp"
#include "game/items/common/price_button.hpp"
#include "game/ui/payment.hpp"

using engine::touch_phase;

namespace potions_shop {

ware::ware() {
    touch = [this](const engine::touch_event& e) { return on_touch(e); };
}

void ware::add_price(int coins) {
    const auto& size = table("price");
    auto look = price_look(coins, {size.at("width"), size.at("height")});
    look.label_params.align_icon = "right", look.fontSize = 11;
    add_price(std::move(look));
}

void ware::add_price(image_button_params look) {
    // Otherwise the button would catch the touches that on_touch() has to judge.
    look.no_touch = true;
    look.y = table("price").at("y");
    add_item<image_button>("button_buy", *this, std::move(look));
}

void ware::stand_on(engine::scroll_view& shelf, engine::point at) {
    shelf_ = shelf;
    x = at.x, y = at.y;
}

// Whoever strokes it doesn't buy: also up or down, as the finger may still turn aside.
bool ware::on_touch(const engine::touch_event& e) {
    // The answer is true in every case, so a touch on a ware doesn't go on to what lies behind it.
    if (!is_held(e) || shelf_->takes_over(e)) return true;
    if (e.phase == touch_phase::moved && is_stroke(e)) shelf_->take_touch(e);
    else if (is_paid(e, *item("button_buy"), *shelf_->parent())) buy();
    return true;
}

}  // namespace potions_shop
