/*
 * Each step shifts the row, counts down the wait and drops the oldest thing once its middle is
 * past the far limit. side() flips the signs, so one comparison serves both directions.
 */
#include "game/minigames/crossy/moving_row.hpp"

#include <cmath>

#include "engine/clock.hpp"

namespace crossy {

void moving_row::move() {
    wait -= engine::step_ms;
    for (auto& thing : things_) thing->x -= speed;
    if (things_.empty() || side() * things_.front()->x >= -end_) return;
    things_.front()->destroy();
    things_.erase(things_.begin());
}

bool moving_row::has_room(float gap) const {
    return things_.empty() || edge_ - side() * things_.back()->x > things_.back()->half_width + gap;
}

void moving_row::add(obstacle& next, float y) {
    next.x = side() * edge_, next.y = y;
    next.x_scale = side();
    things_.emplace_back(next);
}

// Being brushed doesn't count: it takes his middle, or nearly.
obstacle* moving_row::hits(float x) const {
    constexpr float front = 3.5f, rear = -0.5f;
    for (auto& thing : things_) {
        // With a half width of 20 it hits from 23.5 points ahead of its middle to 19.5 behind.
        const float behind = side() * (x - thing->x);  // its middle
        if (behind > -thing->half_width - front && behind < thing->half_width + rear) return thing.get();
    }
    return nullptr;
}

}  // namespace crossy
