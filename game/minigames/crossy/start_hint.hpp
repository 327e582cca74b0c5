// How to play, shown by a hand until he has gone forward: a tap leads on, a swipe to one side leads there.
#pragma once

#include "game/display/game_object.hpp"

namespace crossy {

class start_hint : public game_object {
public:
    explicit start_hint(bool christmas);
    void show_forward();                     // from now on nothing else: he knows the ways aside
    void fade();
    const char* kind() const override { return "start_hint"; }

private:
    void tap();
    void swipe(const char* side, float from, std::function<void()> then);
    engine::image& put_hand(const char* place, float right, float down);

    bool only_forward_ = false, is_over_ = false;
};

}  // namespace crossy
