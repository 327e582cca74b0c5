// The drawings of art/, a folder at a time: art/images/a/b.svg becomes the game's "images/a/b.png"; those of other folders
// are taken apart. art/pictures.json sets the resolution.
#pragma once

#include <vector>

#include "tools/bake/drawings/serving.hpp"

namespace bake {

double resolution();  // pixels a point
std::vector<recipe> picture_recipes();

}  // namespace bake
