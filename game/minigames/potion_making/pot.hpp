// The pot over its candle: what the three devices have made is poured into it one after the other. Then it moves to the
// middle, the player lights the candle, and the potion cooks and rises from it.
#pragma once

#include "game/minigames/potion_making/lab_table.hpp"

namespace potion_making {

class bottle;
class candle;
class liquid;

class pot : public game_object {
public:
    explicit pot(lab_table& table);

    const potion_def& potion;

    void fill(double time, int device);      // a third more, coloured by the product of that device
    void take_gas(game_object& bubble);

    // For the cooking show
    void emerge(double delay, const engine::json& steps);    // the potion is ready then
    void end_boiling();                      // the candle goes out
    potion_making::liquid& liquid() const { return *liquid_; }

    // For the game
    engine::callback<void()> cooked;         // the potion is the player's
    engine::callback<void()> landed;         // and stands on the table
    const std::vector<engine::ref<bottle>>& bottles() const { return bottles_; }
    void give_second_potion();

    const char* kind() const override { return "pot"; }

private:
    void move_to_middle(double delay);
    void select_potion();
    void end_cooking();

    lab_table& table_;
    engine::ref<potion_making::liquid> liquid_;
    engine::ref<candle> candle_;
    std::vector<engine::ref<bottle>> bottles_;
    int poured_ = 0;                         // products
};

}  // namespace potion_making
