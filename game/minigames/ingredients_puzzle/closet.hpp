// The closet that the bubbles lie in. Its door slides up when the game begins and comes down over them when it is over.
#pragma once

#include "game/minigames/ingredients_puzzle/bubble_grid.hpp"

namespace ingredients_puzzle {

class closet : public game_object {
public:
    explicit closet(std::vector<int> colors);

    bubble_grid& game() const { return *item<bubble_grid>("game"); }
    void open_door();
    void close_door(std::function<void()> then);

    const char* kind() const override { return "closet"; }

private:
    void move_door(float y, std::function<void()> then = {});
};

}  // namespace ingredients_puzzle
