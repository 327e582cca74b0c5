#include "game/collections/potions_shop/ware.hpp"

#include <cmath>

#include "engine/held_touch.hpp"
#include "game/collections/potions_shop/def_potions_shop.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/ui/ui_effects.hpp"

using engine::touch_phase;

namespace potions_shop {

ware::ware() {
    touch = [this](const engine::touch_event& e) { return on_touch(e); };
}

void ware::add_price(int coins) {
    const auto& size = table("price");
    add_price({
        .defaultFile = {"images/album/album_price_button.png"}, .width = size.at("width"), .height = size.at("height"),
        .label = std::to_string(coins), .label_params = {.y_offset = -1, .max_width = 42, .align_icon = "right"},
        .font = "riffic-bold", .fontSize = 11,
        .default_icon = {{.image = dirs_def::popups + "popups_coin.png", .width = 9, .height = 9}}});
}

void ware::add_price(image_button_params look) {
    look.no_touch = true;
    look.y = table("price").at("y");
    add_item<image_button>("button_buy", *this, std::move(look));
}

void ware::stand_on(engine::scroll_view& shelf, engine::point at) {
    shelf_ = shelf;
    x = at.x, y = at.y;
}

// Sideways the finger scrolls the shelf; up or down it has changed its mind.
bool ware::on_touch(const engine::touch_event& e) {
    constexpr float scrolls = 4, strays = 10;
    if (!is_held(e)) return true;
    if (e.phase == touch_phase::moved) {
        if (std::abs(e.x - e.x_start) > scrolls) shelf_->take_touch(e);
        else if (std::abs(e.y - e.y_start) > strays) give_up(e);
        return true;
    }
    if (e.phase == touch_phase::ended && buy())
        ui_effects::bounce(*item("button_buy"), {.times = {80, 70, 60}, .scales = {0.9f, 1.1f, 1}});
    return true;
}

}  // namespace potions_shop
