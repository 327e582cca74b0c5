// A hand that shows without words what a finger can do: it comes, presses, goes along a way, and leaves.
#pragma once

#include <vector>

#include "game/display/game_object.hpp"

class hint_hand : public game_object {
public:
    hint_hand();

    engine::callback<void(bool down)> pressed;       // its finger touches the screen, or leaves it

    void show(const std::vector<engine::point>& way, double ms);  // from when it presses until it lets go
    void keep_showing(std::vector<engine::point> way, double ms, double every);  // until it is hidden
    void show_now();                                 // what it keeps showing
    void make_way();                                 // for the player's, who may not have understood yet
    void hide();                                     // he has
    bool is_down() const { return is_down_; }        // its finger
    const char* kind() const override { return "hint_hand"; }

private:
    void follow(std::vector<engine::point> way, double ms_each);
    void let_go();

    bool is_here_ = false, is_down_ = false;
    std::vector<engine::point> kept_way_;
    double kept_ms_ = 0;
};
