// How to play, shown by a hand until he has gone forward: a tap leads on, a swipe to one side leads there. It comes back
// for who is stuck.
#pragma once

#include <optional>

#include "game/display/game_object.hpp"
#include "game/minigames/crossy/run_state.hpp"

namespace crossy {

class start_hint : public game_object {
public:
    explicit start_hint(bool christmas);
    void show(direction way);                // from now on no other
    void fade();
    bool is_shown() const { return is_shown_; }
    const char* kind() const override { return "start_hint"; }

private:
    void go_on();
    void tap();
    void swipe(direction way);
    engine::image& put_hand(direction way, engine::point at);

    std::optional<direction> only_;          // empty: all ways in turn
    std::size_t turn_ = 0;
    bool is_shown_ = true;
};

}  // namespace crossy
