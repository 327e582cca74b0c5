// Railway tracks; one train at a time on each.
#pragma once

#include <vector>

#include "game/minigames/crossy/crossy_lane.hpp"
#include "game/minigames/crossy/moving_row.hpp"

class rail_lane : public crossy_lane {
public:
    rail_lane(crossy_run& run, int max_size);
    void update_lane() override;
    bool collision_check(int row, float x) const override;
    void hear_from(int player_row) override;

private:
    void send_train(moving_row& track);
    std::vector<moving_row> tracks_;         // from the second row on
};
