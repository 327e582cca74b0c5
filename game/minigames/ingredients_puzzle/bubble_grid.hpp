// The playing field in the closet. A tap pops three or more bubbles of one colour that touch each other; those above fall
// into the gap, new ones follow from beyond the screen's edge. There is always something to pop.
#pragma once

#include "engine/callback.hpp"
#include "game/minigames/ingredients_puzzle/bubble.hpp"

namespace ingredients_puzzle {

class bubble_grid : public game_object {
public:
    explicit bubble_grid(std::vector<int> colors);

    using group = std::vector<bubble*>;
    engine::callback<void(int ingredient, const std::vector<engine::point>& places)> popped;  // places on the screen
    engine::callback<void(engine::point at)> hinted;  // there on the screen it can be tapped
    group first_group() const;                 // that can be popped, from below; empty: there is none
    void hint_grid();                          // that group bounces
    void finish();                             // nothing pops any more

    const char* kind() const override { return "bubble_grid"; }

private:
    engine::point place_of(int column, int row) const;
    int any_colour() const;
    void lay_out(const group& all);            // column by column, from below
    void until_some_touch(const std::function<void()>& mix);

    bool touch_bubble(bubble& touched, const engine::touch_event& e);
    void tap(bubble& touched);
    bool is_busy();
    group group_of(bubble& one) const;

    void pop(const group& touching);
    void refill(const group& gone);
    void shuffle();
    void hint();
    void play_by_itself();

    const std::vector<int> colors_;
    const float pitch_;
    const int rows_;
    std::vector<group> columns_;               // each from below
    bool is_finished_ = false;
};

}  // namespace ingredients_puzzle
