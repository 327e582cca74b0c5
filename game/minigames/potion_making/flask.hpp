// The extractor's flask: drops fill it, and the player pours it into the pot.
#pragma once

#include "game/minigames/potion_making/device.hpp"

namespace potion_making {

class flask : public game_object {
public:
    flask(lab_table& table, const ingredient_look& look);

    float surface() const;                   // how far drops fall
    void catch_drop();
    bool is_full() const;
    void let_carry_it();
    engine::callback<void()> lifted;         // the first time

    const char* kind() const override { return "flask"; }

private:
    bool is_over_pot(bool released) const;
    void pour();
    void drain();

    lab_table& table_;
    const ingredient_look& look_;
    engine::ref<engine::display_object> fill_, top_;
    int num_drops_ = 0;
    engine::play_id pickup_sound_;
};

}  // namespace potion_making
