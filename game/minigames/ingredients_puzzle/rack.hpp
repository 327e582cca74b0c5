// The rack with the three tubes. What they make belongs to the player at once.
#pragma once

#include "game/minigames/ingredients_puzzle/tube.hpp"

namespace ingredients_puzzle {

class rack : public game_object {
public:
    explicit rack(const std::vector<int>& colors);

    engine::callback<void()> finished;         // all tubes are full
    void fill_tube(int ingredient, const std::vector<engine::point>& bubbles);  // popped there on the screen
    void double_ingredients();                 // one more of each, in one write
    bool collect(engine::point finger, engine::point to);  // the made one under it flies there; false: there is none
    double end_button_ingredients(engine::point to);  // all made ones fly there; ms until the last arrives

    const char* kind() const override { return "rack"; }

private:
    void pay(const tube& full);

    std::vector<engine::ref<tube>> tubes_;
    std::vector<int> ingredients_tab_;         // made during this visit
    engine::play_id flow_;
};

}  // namespace ingredients_puzzle
