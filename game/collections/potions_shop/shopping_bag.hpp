// The bag at the lower edge of the potions shop: what is bought flies into it and looks out of it until the player leaves.
#pragma once

#include "engine/callback.hpp"
#include "game/display/game_object.hpp"

namespace potions_shop {

class shopping_bag : public game_object {
public:
    shopping_bag();
    void put_in(const engine::image& bought, float scale);  // a copy of it, from where it stands; `scale`: in the bag
    engine::callback<void(bool flag)> waiting; // for what is still in the air

    const char* kind() const override { return "shopping_bag"; }
};

}  // namespace potions_shop
