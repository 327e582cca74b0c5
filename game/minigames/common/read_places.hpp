// Places as the tables of the small games write them.
#pragma once

#include <vector>

#include "engine/events.hpp"
#include "engine/geometry.hpp"

inline engine::point read_place(const engine::json& from) { return {from.at("x"), from.at("y")}; }

// [x1, y1, x2, y2, …]
inline std::vector<engine::point> read_corners(const engine::json& numbers) {
    std::vector<engine::point> all;
    for (std::size_t i = 0; i + 1 < numbers.size(); i += 2) all.push_back({numbers[i], numbers[i + 1]});
    return all;
}
