// What one tab of the potions shop sells, on two shelves. Whatever is bought goes into the bag, and shines in the lab when
// the player is back.
#pragma once

#include <array>

#include "engine/display/scroll_view.hpp"
#include "game/collections/potions_shop/shopping_bag.hpp"
#include "game/popups/tabs/tabbed_game.hpp"

namespace potions_shop {

class shelves : public tab_page {
public:
    shelves(shopping_bag& bag, bool scroll);
    void add_potions();                        // in the order of the lab's rack
    void add_ingredients();

    const char* kind() const override { return "shelves"; }

private:
    template <class Thing>                     // a potion_def or an ingredient_def
    void sell(const Thing& thing, std::size_t shelf, float x);
    void add_basket(float x);

    shopping_bag& bag_;
    std::array<engine::ref<engine::scroll_view>, 2> rows_;
};

}  // namespace potions_shop
