// A river: rows of stepping stones, and rows that rafts, logs and lily pads swim along, each against the one before.
#pragma once

#include <variant>
#include <vector>

#include "game/minigames/crossy/lane.hpp"
#include "game/minigames/crossy/moving_row.hpp"

namespace crossy {

class water_lane : public lane {
public:
    water_lane(run_state& run, int max_size);
    void update_lane() override;
    foothold land(int row, int column, float x) const override;
    float speed(int row) const override;
    void hear_from(int player_row) override;

private:
    using stones = std::vector<int>;         // their columns
    struct stream {
        const definitions::floating& kind;
        moving_row row;
    };

    void add_water();
    void add_river_waves(int row);
    stones add_stones(int row);
    void flow(stream& along);

    std::vector<std::variant<stones, stream>> rows_;  // from the second one on
    field_sound river_{ambient};
};

}  // namespace crossy
