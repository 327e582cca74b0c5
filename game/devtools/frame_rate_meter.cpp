/*
 * Each draw measures the time since the one before, turns it into a rate and puts that, with the
 * lowest and average of the recent rates, into the text just before it is drawn.
 */
#include "game/devtools/frame_rate_meter.hpp"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>

#include "engine/clock.hpp"

frame_rate_meter::frame_rate_meter(engine::colour tint)
    : text("FPS:", {.size = 8, .tint = tint}), last_(engine::clock::steady_ms()) {}

void frame_rate_meter::draw(engine::painter& to) {
    const double now = engine::clock::steady_ms(), length = now - std::exchange(last_, now);
    // Two draws at the same clock reading would divide by zero and are passed over. A length of 16
    // ms gives 62, as the fraction is cut off.
    if (length > 0) add(static_cast<int>(1000 / length));
    text::draw(to);
}

void frame_rate_meter::add(int rate) {
    rates_.push_back(rate);
    if (rates_.size() > 30) rates_.pop_front();
    const double sum = std::accumulate(rates_.begin(), rates_.end(), 0.0);
    set("FPS: " + std::to_string(rate) + " (min: " + std::to_string(*std::ranges::min_element(rates_)) +
        ") avg: " + std::to_string(std::lround(sum / static_cast<double>(rates_.size()))));
}
