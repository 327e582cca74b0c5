// What developers' displays are drawn in: the plain colours, which no picture of the game has.
#pragma once

#include "engine/geometry.hpp"

namespace plain {
constexpr engine::colour red{1, 0, 0}, yellow{1, 1, 0}, green{0, 1, 0}, black{0, 0, 0};
}
