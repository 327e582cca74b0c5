// A wood: trees stand in the way, and two paths lead through.
#pragma once

#include <vector>

#include "game/minigames/crossy/lane.hpp"
#include "game/minigames/crossy/field_sound.hpp"

namespace crossy {

class bush_lane : public lane {
public:
    bush_lane(run_state& run, int max_size);
    foothold land(int row, int column, float x) const override;
    direction way_on(int row, int column) const override;
    void hear_from(int player_row) override;

private:
    enum square : char { open, path, bush };
    std::size_t index(int row, int column) const;
    void set_bush_path(int column);
    void plant(int row, int column);

    std::vector<square> squares_;            // row by row
    field_sound birds_{ambient};
};

}  // namespace crossy
