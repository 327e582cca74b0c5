// A road: pairs of rows, each with traffic of its own direction and speed.
#pragma once

#include <vector>

#include "game/minigames/crossy/lane.hpp"
#include "game/minigames/crossy/moving_row.hpp"

namespace crossy {

class vehicle;

class road_lane : public lane {
public:
    road_lane(run_state& run, int max_size);
    void update_lane() override;
    bool collision_check(int row, float x) const override;
    float speed(int row) const override;
    void hear_from(int player_row) override;
    void spare(int row, float x) override;

private:
    void add_carriageway(float y, int crossing_column);
    vehicle* drive(moving_row& row);         // a step; answers who has come
    vehicle& next_vehicle(bool is_truck, int row);

    std::vector<moving_row> rows_;           // from the second one on
};

}  // namespace crossy
