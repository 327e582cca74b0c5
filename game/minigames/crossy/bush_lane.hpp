// A wood: trees stand in the way, and two paths lead through.
#pragma once

#include <vector>

#include "game/minigames/crossy/crossy_lane.hpp"
#include "game/minigames/crossy/field_sound.hpp"

class bush_lane : public crossy_lane {
public:
    bush_lane(crossy_run& run, int max_size);
    landing land(int row, int column, float x) const override;
    void hear_from(int player_row) override;

private:
    enum square : char { open, path, bush };
    std::size_t index(int row, int column) const;
    void set_bush_path(int column);
    void plant(int row, int column);

    std::vector<square> squares_;            // row by row
    field_sound birds_{ambient};
};
