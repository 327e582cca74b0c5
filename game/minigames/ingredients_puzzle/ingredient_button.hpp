// An ingredient over its tube: dim as long as the tube isn't full. In the end it flies to the button that leads out.
#pragma once

#include "game/display/game_object.hpp"

namespace ingredients_puzzle {

class ingredient_button : public game_object {
public:
    explicit ingredient_button(int id);

    void pop_in(std::function<void()> then);   // it is won
    void show_won();                           // at once
    void hover(bool on);
    bool is_under(engine::point finger) const;
    double end_button_ingredient(engine::point to);  // a place on the screen; ms until it is there, also on its way

    const char* kind() const override { return "ingredient_button"; }

private:
    std::optional<double> arrival_;            // game time; absent: it hasn't left
};

}  // namespace ingredients_puzzle
