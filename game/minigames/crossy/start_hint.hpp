// How to play, shown by a hand until he has gone forward: a tap leads on, a swipe to one side leads there.
#pragma once

#include "game/display/game_object.hpp"

namespace crossy {

class start_hint : public game_object {
public:
    explicit start_hint(bool christmas);
    void start_over();                       // with the way forward
    void fade();
    const char* kind() const override { return "start_hint"; }

private:
    void tap();
    void swipe(const char* side, float from, std::function<void()> then);
    engine::image& put_hand(const char* place, float right, float down);

    bool is_over_ = false;
};

}  // namespace crossy
