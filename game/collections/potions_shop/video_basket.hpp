// A basket with three ingredients for a video. Others follow those that the player has got.
#pragma once

#include "game/collections/potions_shop/ware.hpp"
#include "game/items/chemistryroom/ingredients_offer.hpp"

namespace potions_shop {

class video_basket : public ware {
public:
    video_basket();
    std::function<void(const ingredient_def& ingredient, const engine::image& picture)> got;

    const char* kind() const override { return "video_basket"; }

private:
    engine::group& add_drawing();          // where the ingredients belong
    void deliver();

    ingredients_offer offer_;
};

}  // namespace potions_shop
