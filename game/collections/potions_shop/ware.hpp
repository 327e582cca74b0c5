// What stands on a shelf of the potions shop, with its price in front. A tap on any of it buys one.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/popups/image_button.hpp"

namespace potions_shop {

class ware : public game_object {
public:
    ware();

    std::function<void()> buy;
    void add_price(int coins);
    void add_price(image_button_params look);
    void stand_on(engine::scroll_view& shelf, engine::point at);

    const char* kind() const override { return "ware"; }

private:
    bool on_touch(const engine::touch_event& e);

    engine::ref<engine::scroll_view> shelf_;
};

}  // namespace potions_shop
