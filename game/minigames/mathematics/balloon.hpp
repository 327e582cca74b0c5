// A balloon with the sign of an operation. It stands where its string ends, on the shelf or up in the corner.
#pragma once

#include "game/display/game_object.hpp"
#include "game/minigames/mathematics/definitions.hpp"

namespace mathematics {

class balloon : public game_object {
public:
    explicit balloon(const operation& of);

    const operation& of;
    void pop_in(double delay, std::function<void()> popped);
    void fly_off(double delay);
    void fly_to_corner();                      // of the screen, and hover there

    const char* kind() const override { return "balloon"; }
};

}  // namespace mathematics
