// Three different ingredients in a basket, mostly of those that the player has fewest of. He gets them together.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/display/game_object.hpp"
#include "game/frame/def_potions.hpp"

class ingredients_offer : public engine::mortal {
public:
    ingredients_offer(game_object& basket, engine::group& inside);

    void renew();                          // others grow in the place of those that are gone
    void sell(int price, std::function<void()> bought);  // 0: for a video only

    struct one {
        const ingredient_def* kind;
        std::string name;                  // of its picture among the items of the basket
        engine::ref<engine::image> picture;
    };
    const std::vector<one>& all() const { return all_; }

private:
    void fill();

    game_object& basket_;
    engine::group& inside_;
    std::vector<one> all_;
};
