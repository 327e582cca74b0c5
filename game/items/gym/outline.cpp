#include <cmath>

#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

// Crowns and bushes are round: above, or below, circles of the item's table their edge goes as far as those do.
void add_outline_functions(room_item& obstacle) {
    obstacle.get_obstacle_bounds = [&obstacle](engine::box bounds, float dx) {
        const auto& outline = obstacle.properties.at("outline");
        const bool hangs = outline.at("edge") == "bottom";
        const float origin = obstacle.to_content({}).y;
        for (const auto& circle : outline.at("circles")) {
            const float x = circle.at(0), y = circle.at(1), radius = circle.at(2);
            if (std::abs(dx - x) >= radius) continue;
            const float half = std::sqrt(radius * radius - (dx - x) * (dx - x));
            if (hangs) bounds.y_max = std::max(bounds.y_max, origin + y + half);
            else bounds.y_min = std::min(bounds.y_min, origin + y - half);
        }
        return bounds;
    };
}

}  // namespace gym
