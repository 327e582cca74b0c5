/*
 * Presses a part together at once and lets it return to its former scales in 500 ms.
 */
#include "game/items/common/squeeze.hpp"

#include <cmath>

#include "game/display/game_object.hpp"

bool squeeze(game_object& owner, engine::display_object& part) {
    // Scales read in mid-return would be taken for the resting ones, and the part would stay
    // small.
    if (owner.transitions["squeeze"].running()) return false;
    const float width = part.x_scale, height = part.y_scale;
    // A mirrored part stays mirrored: -1 becomes -0.95.
    part.x_scale = std::copysign(0.95f, width), part.y_scale = 0.95f;
    owner.create_transition("squeeze", part,
                            {.x_scale = width, .y_scale = height, .time = 500, .shape = engine::easings::out_sine});
    return true;
}
