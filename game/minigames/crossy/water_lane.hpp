// A river: rows of stepping stones, and rows that rafts, logs and lily pads swim along, each against the one before.
#pragma once

#include <variant>
#include <vector>

#include "game/minigames/crossy/crossy_lane.hpp"
#include "game/minigames/crossy/moving_row.hpp"

class water_lane : public crossy_lane {
public:
    water_lane(crossy_run& run, int max_size);
    void update_lane() override;
    landing land(int row, int column, float x) const override;
    float current(int row) const override;
    void hear_from(int player_row) override;

private:
    using stones = std::vector<int>;         // their columns
    struct stream {
        const def_crossy::floating& kind;
        moving_row row;
    };

    void add_water();
    void add_river_waves(int row);
    stones add_stones(int row);
    void flow(stream& along);

    std::vector<std::variant<stones, stream>> rows_;  // from the second one on
    field_sound river_{ambient};
};
