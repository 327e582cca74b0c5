/*
 * Makes a lane of a single row with one find in a random column, never the outermost ones, and
 * hands it to a hero who lands there.
 */
#include "game/minigames/crossy/grass_lane.hpp"

#include "engine/clock.hpp"
#include "game/minigames/crossy/pickup.hpp"

namespace crossy {

grass_lane::grass_lane(run_state& run)
    : lane(run, 1), column_(engine::random_int(2, run.column_count - 1)) {
    pickup_ = add_item<pickup>("star", *this, run.def, one_of(run.def.pickups), run.level().pickup_points);
    pickup_->x = run.column_x(column_);
}

foothold grass_lane::land(int, int column, float) const {
    // Once the find is gone or hidden, the landing is merely safe.
    const bool finds = column == column_ && pickup_ && pickup_->visible;
    return {.found = finds ? pickup_ : nullptr};
}

}  // namespace crossy
