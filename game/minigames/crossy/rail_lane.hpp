// Railway tracks; one train at a time on each.
#pragma once

#include <vector>

#include "game/minigames/crossy/lane.hpp"
#include "game/minigames/crossy/moving_row.hpp"

namespace crossy {

class rail_lane : public lane {
public:
    rail_lane(run_state& run, int max_size);
    void update_lane() override;
    bool collision_check(int row, float x) const override;
    float speed(int row) const override;
    void hear_from(int player_row) override;

private:
    void send_train(moving_row& track);
    std::vector<moving_row> tracks_;         // from the second row on
};

}  // namespace crossy
