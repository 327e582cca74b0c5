// The shop of the chemistry lab, with a tab for potions and one for ingredients.
#pragma once

#include "game/popups/tabs/tabbed_game.hpp"

class potions_shop_game : public tabbed_game {
public:
    potions_shop_game();
    void shown() override;

    const char* kind() const override { return "potions_shop_game"; }

private:
    void add_backdrop();
    void add_doors(engine::group& to);
};
