// A raft, log or lily pad with its wake behind it. Heroes ride on it.
#pragma once

#include "game/minigames/crossy/definitions.hpp"
#include "game/minigames/crossy/obstacle.hpp"

namespace crossy {

class floating_obstacle : public obstacle {
public:
    floating_obstacle(const definitions& def, const definitions::floating& look);

    const definitions::floating& look;
    void squash();                           // under somebody who lands on it

private:
    void add_wake(const definitions& def);
};

}  // namespace crossy
