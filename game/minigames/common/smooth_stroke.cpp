/*
 * Turns the sparse points of a finger's path into a dense, smoothed row of stamps. put_down begins
 * a stroke, follow stamps towards each new point, and lift repeats the last point until the stamps
 * have caught up with it. smoothed_ hands the latest stamps from one call to the next, so the line
 * continues instead of starting afresh.
 */
#include "game/minigames/common/smooth_stroke.hpp"

#include <array>
#include <cmath>
#include <numbers>
#include <utility>

using engine::point;

void smooth_stroke::put_down(point at) {
    at_ = at;
    smoothed_.clear();
}

// Each stamp is drawn towards the finger and held back by the two before it.
void smooth_stroke::follow(point to, float size, const stamp& make) {
    const point from = std::exchange(at_, to);
    const float way = std::abs(to.x - from.x) + std::abs(to.y - from.y);
    const int steps = std::max(1, int(std::ceil(way / (size / 53 + 1))));
    // Each set of weights adds up to 1, so the stamps settle on a finger that rests. A move of 50
    // or more gives the finger more weight, and the line lags less.
    const auto [wr, w1, w2] = way >= 50 ? std::array{0.2f, 0.5f, 0.3f} : std::array{0.1f, 0.55f, 0.35f};

    const std::size_t known = smoothed_.size();
    point h1 = known > 1 ? smoothed_[known - 2] : from, h2 = known > 2 ? smoothed_[known - 3] : from;
    // Runs a little past the target: 50 steps make 56 stamps, the last aimed at 1.12 of the way.
    for (int i = 1; i <= 11 * steps / 10 + 1; ++i) {
        const float part = float(i) / float(steps);
        const point raw{from.x + part * (to.x - from.x), from.y + part * (to.y - from.y)};
        const point next{wr * raw.x + w1 * h1.x + w2 * h2.x, wr * raw.y + w1 * h1.y + w2 * h2.y};
        make(next, std::atan2(next.y - h1.y, next.x - h1.x) * 180 / std::numbers::pi_v<float>);
        smoothed_.push_back(next);
        h2 = std::exchange(h1, next);
    }
    // Only the latest stamps are read again, so a long row is cut down to three.
    if (smoothed_.size() <= 50) return;
    smoothed_.pop_back();
    smoothed_.erase(smoothed_.begin(), smoothed_.end() - 3);
}

void smooth_stroke::lift(point from, float size, const stamp& make) {
    // follow has to come first, since back() needs a stamp; it makes at least two, even when the
    // finger hasn't moved.
    do follow(from, size, make);
    while (std::hypot(smoothed_.back().x - from.x, smoothed_.back().y - from.y) > 1);
}
