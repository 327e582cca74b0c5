// The merging of cells under the biology room's microscope. It has no end of its own: the player leaves when he likes,
// and the hero celebrates his score.
#pragma once

#include "game/minigames/common/endless_game.hpp"

namespace merging {
class boosters;
class dish;
}  // namespace merging

class merging_game : public endless_game {
public:
    merging_game();

    std::string play_time_key() const override { return ""; }
    const char* kind() const override { return "merging_game"; }

private:
    void add_ground();
    void add_panel();

    void pause_game(bool flag);
    void leave();
    void celebrate();
    void show_medal();

    int reached() const override { return score() - 1; }
    void hand_over() override;

    engine::ref<merging::dish> dish_;
    engine::ref<merging::boosters> panel_;
};
