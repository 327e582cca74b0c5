// A lane of the field: some rows of one kind that scroll together. Its first row is always free ground, its others hold
// trees, water, a road or rails. Rows are numbered from 1 within the lane, upwards.
#pragma once

#include <optional>
#include <string>

#include "game/display/game_object.hpp"
#include "game/minigames/crossy/run_state.hpp"
#include "game/minigames/crossy/field_sound.hpp"

namespace crossy {

class floating_obstacle;
class pickup;

// What becomes of a hero who hops to a place.
struct foothold {
    enum { safe, blocked, drowned } outcome = safe;
    std::optional<float> x = {};             // where he comes to stand; absent: in the middle of his column
    float drift = 0;                         // points a step to the left that he is carried from now on
    engine::ref<floating_obstacle> raft = {};
    engine::ref<pickup> found = {};
};

class lane : public game_object {
public:
    lane(run_state& run, int lane_size);  // above those that are there

    const int lane_count_start;              // the last row below it
    const int lane_size;                     // rows
    int lane_count_end() const { return lane_count_start + lane_size; }
    bool covers(int field_row) const { return field_row > lane_count_start && field_row <= lane_count_end(); }

    engine::ref<engine::group> front;        // what hides the hero; the field draws it above him
    void place(float first_row_y);
    void destroy() override;

    virtual void update_lane() {}            // a step
    virtual foothold land(int /*row*/, int /*column*/, float /*x*/) const { return {}; }
    virtual direction way_on(int /*row*/, int /*column*/) const { return direction::front; }
    virtual bool collision_check(int /*row*/, float /*x*/) const { return false; }
    virtual float speed(int /*row*/) const { return 0; }       // of what moves along a row, as `foothold::drift`
    virtual void hear_from(int /*player_row*/) {}              // its sounds follow his distance
    virtual void spare(int /*row*/, float /*x*/) {}            // nobody else runs over who lies there

    const char* kind() const override { return "lane"; }

protected:
    static constexpr field_sound::hearing ambient{.loudest = 0.2f, .less_a_row = 0.05f, .rows = 5};
    static float row_y(int row) { return -run_state::row_height * static_cast<float>(row - 1); }
    int rows_to(int player_row) const;       // from the lane, 0 inside
    int rows_to(int player_row, int row) const;

    run_state& run_;
};

}  // namespace crossy
