// The mortar's pestle. The finger moves it up and down in the bowl: each time that it comes down is a stroke.
#pragma once

#include "game/minigames/potion_making/hints.hpp"

namespace potion_making {

class pestle : public game_object {
public:
    static constexpr int strokes = 4;        // make a powder

    pestle(engine::group& in_bowl, engine::group& over_bowl, hints& hint);

    engine::callback<void(int done)> pummel; // strokes so far
    engine::callback<void()> finished;       // and let go

    void get_ready();                        // comes up from where it leans

    const char* kind() const override { return "pestle"; }

private:
    bool on_touch(const engine::touch_event& e);
    void move_to(engine::point finger);
    void release();
    void lean();

    engine::group &in_bowl_, &over_bowl_;
    hints& hint_;
    int done_ = 0;
    bool is_in_bowl_ = false, can_pummel_ = true;      // it has been lifted since the last stroke
    float end_rotation_ = 0;                           // towards which it turns
    engine::point start_, finger_;
};

}  // namespace potion_making
