// The hall's tank as designers describe it in "data/aquarium.json": what stands in it, how high and low fish swim at each
// depth, where bubbles rise, and what the eels do.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/events.hpp"
#include "engine/geometry.hpp"

namespace aquarium {

inline const std::string pictures = "images/aquarium/";
inline constexpr int bands = 6;                // depths at which fish swim; the first is farthest back
inline constexpr const char* eel_holes[] = {"eel_hole_1", "eel_hole_2"};

const engine::json& table(std::string_view section);

// The pictures in drawing order; with those of Christmas, while that is on.
std::vector<engine::json> scenery();
std::vector<engine::json> front();

// Coordinates of the tank: the origin is the upper middle of the water.
struct band {
    std::vector<engine::point> bottom, top;    // lines from left to right; without one, the water's ends
    std::vector<std::string> layer_up, layer_down;  // what stands between it and the next nearer or farther one
};
const band& get_band(int number);              // from 1
const engine::box& swim_bounds();

struct y_limits {
    float top, bottom;
};
y_limits get_y_limits(int band, float x);

// A sequence of the eels' sprites.
struct eel_animation {
    float offset_x, offset_y;                  // from the eel's home, as it looks to the right
    std::vector<std::string> next_animations;  // one of them follows …
    bool waits;                                // … after a while
};
const eel_animation& get_eel_animation(const std::string& name);

}  // namespace aquarium
