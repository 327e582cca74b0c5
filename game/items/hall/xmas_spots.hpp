// The places of the Christmas tree where decorations hang, and which of them one falls to when it is let go.
#pragma once

#include <array>
#include <functional>

#include "engine/geometry.hpp"

namespace hall {

struct xmas_spot {
    engine::point at;  // from the foot of the tree
    float scale = 1;
};

// By number, from 1; the last one is the tree's top.
inline constexpr std::array<xmas_spot, 12> xmas_spots = {{
    {},
    {{-14, -46}}, {{14, -49}}, {{-38, -62}}, {{41, -60}}, {{3, -76}}, {{-35, -89}}, {{28, -88}}, {{-8, -102}},
    {{18, -118}}, {{-12, -131}}, {{0.5f, -160}, 1.2f},
}};

// 0: none is near enough. `inside`: it was let go on the tree, where it always finds one.
int choose_xmas_spot(engine::point drop, bool inside, const std::function<bool(int spot)>& taken);

}  // namespace hall
