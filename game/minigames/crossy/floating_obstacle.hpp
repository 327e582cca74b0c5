// A raft, log or lily pad with its wake behind it. Heroes ride on it.
#pragma once

#include "game/minigames/crossy/def_crossy.hpp"
#include "game/minigames/crossy/obstacle.hpp"

class floating_obstacle : public obstacle {
public:
    floating_obstacle(const def_crossy& def, const def_crossy::floating& look);

    const def_crossy::floating& look;
    void squash();                           // under somebody who lands on it

private:
    void add_wake(const def_crossy& def);
};
