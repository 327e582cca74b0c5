// The field: it builds lane upon lane above the screen, scrolls them down and drops them below it.
// Its layers lanes, player_lane and front count from the middle of the screen.
#pragma once

#include <vector>

#include "game/minigames/crossy/lane.hpp"

namespace crossy {

class world : public game_object {
public:
    explicit world(run_state& run);
    ~world() override;

    void update();                           // a step
    lane* lane_at(int row) const;            // null: the meadow at the start, or not there yet
    void hear_from_player() const;           // he has moved
    void mark_row(int row, std::string_view text, engine::colour tint, float offset);  // by a line across the field

    const char* kind() const override { return "world"; }

private:
    void add_ground();
    void add_snow();
    void add_new_lane();
    void add_lane(lane& made);
    void scroll();
    void place_scenery();

    run_state& run_;
    std::vector<engine::ref<lane>> lanes_;   // from below
    float scroll_speed_ = 0.125f;            // points a step

    struct mark {
        engine::ref<engine::group> line;
        int row;
    };
    std::vector<mark> marks_;
};

}  // namespace crossy
