// A strip of meadow between two lanes, with something to find.
#pragma once

#include "game/minigames/crossy/crossy_lane.hpp"

class grass_lane : public crossy_lane {
public:
    explicit grass_lane(crossy_run& run);
    landing land(int row, int column, float x) const override;

private:
    int column_;                             // of the find
    engine::ref<pickup> pickup_;
};
