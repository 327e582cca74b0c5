// The hero on the last screen of a game: he celebrates, and then stands by, blinks and looks where he is told to.
#pragma once

#include "game/display/game_object.hpp"

class hero;

class winner : public game_object {
public:
    winner();
    void look_at(engine::display_object& target);
    const char* kind() const override { return "winner"; }

private:
    void blink(double delay);
    engine::ref<hero> hero_;
};
