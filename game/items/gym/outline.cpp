/*
 * Replaces an obstacle's straight edge by one made of circles. The bounds are computed per
 * horizontal position, and a circle can only extend them.
 */
#include <cmath>
#include <vector>

#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

namespace {

struct circle {
    float x, y, radius;
};
struct outline {
    bool hangs;                                // it is the lower edge
    std::vector<circle> circles;
};

// Crowns and bushes are round: above, or below, circles of the item's table their edge goes as far as those do.
void add_outline(room_item& obstacle, outline edge) {
    // A table in the item's properties replaces the edge passed in.
    if (const auto own = obstacle.properties.find("outline"); own != obstacle.properties.end()) {
        edge = {own->at("edge") == "bottom", {}};
        for (const auto& each : own->at("circles")) edge.circles.push_back({each.at(0), each.at(1), each.at(2)});
    }
    obstacle.get_obstacle_bounds = [&obstacle, edge = std::move(edge)](engine::box bounds, float dx) {
        const float origin = obstacle.to_content({}).y;
        for (const auto& [x, y, radius] : edge.circles) {
            // A circle that does not reach this position has no say, which also keeps the root
            // below from going negative.
            if (std::abs(dx - x) >= radius) continue;
            // For the oak's circle at dx 95: the distance is 60, half is 80, and the lower edge
            // reaches -140 + 80 = -60 from the origin.
            const float half = std::sqrt(radius * radius - (dx - x) * (dx - x));
            if (edge.hangs) bounds.y_max = std::max(bounds.y_max, origin + y + half);
            else bounds.y_min = std::min(bounds.y_min, origin + y - half);
        }
        return bounds;
    };
}

}  // namespace

// Without a table of its own such an obstacle keeps its bounds.
void add_outline_functions(room_item& obstacle) { add_outline(obstacle, {}); }
void add_front_bush_left_functions(room_item& bush) { add_outline(bush, {false, {{-20, -72, 82}, {60, -60, 39}}}); }
void add_front_bush_right_functions(room_item& bush) { add_outline(bush, {false, {{-80, -80, 48}, {23, -97, 100}}}); }
void add_oak_tree_obstacle_functions(room_item& crown) { add_outline(crown, {true, {{35, -140, 100}}}); }

}  // namespace gym
