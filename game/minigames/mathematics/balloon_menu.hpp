// The shelf with a balloon for each operation. The one that is tapped begins the game, the others fly away.
#pragma once

#include "game/minigames/mathematics/balloon.hpp"

namespace mathematics {

class balloon_menu : public game_object {
public:
    balloon_menu();

    engine::callback<void(const operation& of, engine::point balloon)> chosen;
    void hide();

    const char* kind() const override { return "balloon_menu"; }

private:
    void add_balloon(const operation& of);
    void choose(balloon& tapped);

    bool busy_ = true;                         // until the last balloon has popped in, and after the choice
};

}  // namespace mathematics
