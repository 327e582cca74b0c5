// The glow around something newly won: two rings of light that turn in opposite directions.
#pragma once

#include "game/display/game_object.hpp"

class unlock_shine : public game_object {
public:
    explicit unlock_shine(float x = 0, float y = 0);

    void be_golden();                                              // seen before what is pale, too
    void start(bool on);                                           // turning, without end
    void fade_in();
    void fade_out(std::function<void()> callback = {}, double delay = 0);  // ms

    const char* kind() const override { return "unlock_shine"; }
};
