// Turns the drawings of art/ into pages of pictures, a folder or group of folders at a time.
// art/images/a/b.svg becomes the game's "images/a/b.png"; every other folder holds drawings that are taken apart.
#pragma once

#include "tools/bake/cache.hpp"
#include "tools/bake/resource_folder.hpp"

namespace bake {

void bake_pictures(const cache& cache, resource_folder& resources);

}  // namespace bake
