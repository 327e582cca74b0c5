// The ingredients puzzle of the chemistry lab: bubbles popped in the closet fill three tubes, and each full tube makes an
// ingredient for potions. When all are full, the player may double them.
#pragma once

#include "game/minigames/common/minigame.hpp"

class hint_hand;

namespace ingredients_puzzle {
class closet;
class rack;
}  // namespace ingredients_puzzle

class ingredients_puzzle_game : public minigame {
public:
    ingredients_puzzle_game();

    void shown() override;                     // the door opens
    std::string play_time_key() const override { return "chemistry_mg_ingredients"; }
    const char* kind() const override { return "ingredients_puzzle_game"; }

private:
    void add_closet_and_rack();
    void add_back_button();
    void add_hand();
    void finish(), end();
    void let_look();                           // at what was won
    void offer_double();
    engine::point way_out() const;             // on the screen
    void leave();

    const std::vector<int> colors_;            // the three ingredients
    engine::ref<ingredients_puzzle::closet> closet_;
    engine::ref<ingredients_puzzle::rack> rack_;
    engine::ref<hint_hand> hand_;              // until the player has popped something
    bool is_over_ = false, offer_decided_ = false, is_leaving_ = false;
    bool back_button_pressed_ = false;
};
