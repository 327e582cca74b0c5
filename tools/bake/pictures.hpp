// The drawings of art/, a folder or group of folders at a time: art/images/a/b.svg becomes the game's "images/a/b.png";
// those of other folders are taken apart. art/pages.json sets the resolution and what shares pages.
#pragma once

#include <vector>

#include "tools/bake/pages.hpp"

namespace bake {

double resolution();  // pixels a point
std::vector<recipe> picture_recipes();

}  // namespace bake
