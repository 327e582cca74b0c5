/*
 * Picks the nearest free spot for a dropped decoration, or the nearest occupied one when that is
 * much closer.
 */
#include "game/items/hall/xmas_spots.hpp"

#include <cmath>
#include <limits>

namespace hall {

int choose_xmas_spot(engine::point drop, bool inside, const std::function<bool(int spot)>& taken) {
    struct candidate {
        int spot = 0;
        float distance = std::numeric_limits<float>::infinity();
    } occupied, free;
    for (int spot = 1; spot < int(xmas_spots.size()); ++spot) {
        const engine::point at = xmas_spots[std::size_t(spot)].at;
        const float distance = std::hypot(at.x - drop.x, at.y - drop.y);
        candidate& nearest = taken(spot) ? occupied : free;
        if (distance <= nearest.distance) nearest = {spot, distance};
    }
    if (!inside) {
        if (occupied.distance >= 15) occupied = {};
        if (free.distance >= 30) free = {};
    }
    // With a free spot 20 away, an occupied one wins at 8 but not at 12; if no spot is free, that
    // distance is infinite and the occupied one wins.
    return occupied.distance < free.distance / 2 ? occupied.spot : free.spot;
}

}  // namespace hall
