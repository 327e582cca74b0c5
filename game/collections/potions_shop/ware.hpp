// One kind of thing on a shelf of the potions shop, on its shadow and with its price. A tap on any of it buys one.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/display/game_object.hpp"

namespace potions_shop {

class ware : public game_object {
public:
    ware(const image_def& shadow, const image_def& picture, int price);

    std::function<bool()> buy;                 // whether the player has got it
    void stand_on(engine::scroll_view& shelf, engine::point at);
    const engine::image& picture() const { return *picture_; }

    const char* kind() const override { return "ware"; }

private:
    void add_price(int price);
    bool on_touch(const engine::touch_event& e);

    engine::ref<engine::image> picture_;
    engine::ref<engine::scroll_view> shelf_;
};

}  // namespace potions_shop
