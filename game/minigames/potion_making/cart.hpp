// Brings the recipe's three ingredients, each on its plate, and leaves when the last one has found its device.
#pragma once

#include "game/minigames/potion_making/lab_table.hpp"

namespace potion_making {

class cart : public game_object {
public:
    explicit cart(lab_table& table);
    const char* kind() const override { return "cart"; }

private:
    void add_ingredient(int number, float x);
    void roll(float to, engine::easing shape, std::function<void()> then);

    lab_table& table_;
    int num_ingredients_ = 3;
};

}  // namespace potion_making
