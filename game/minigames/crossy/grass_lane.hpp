// A strip of meadow between two lanes, with something to find.
#pragma once

#include "game/minigames/crossy/lane.hpp"

namespace crossy {

class grass_lane : public lane {
public:
    explicit grass_lane(run_state& run);
    foothold land(int row, int column, float x) const override;

private:
    int column_;                             // of the find
    engine::ref<pickup> pickup_;
};

}  // namespace crossy
