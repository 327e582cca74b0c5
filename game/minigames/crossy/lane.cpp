/*
 * Places a lane above those that exist, and measures how far the hero is from it.
 */
#include "game/minigames/crossy/lane.hpp"

#include <algorithm>
#include <cstdlib>

namespace crossy {

lane::lane(run_state& run, int lane_size)
    : lane_count_start(run.next_row), lane_size(lane_size), run_(run) {
    front = add_group("front");
}

void lane::place(float first_row_y) {
    y = first_row_y;
    // The field may have moved front into a layer of its own; then it doesn't scroll with the lane
    // and must be placed, and removed, separately.
    if (front->parent() != this) front->y = first_row_y;
}

void lane::destroy() {
    if (front) front->remove();
    game_object::destroy();
}

int lane::rows_to(int player_row) const {
    // For rows 11 to 14, a hero in row 8 is 2 away and one in row 17 is 3.
    return std::max({0, lane_count_start - player_row, player_row - lane_count_end()});
}

int lane::rows_to(int player_row, int row) const { return std::abs(lane_count_start + row - player_row); }

}  // namespace crossy
