// Sounds of the recipes in audio/, made by tools/audio, which keeps them in the bake's cache.
#pragma once

#include <filesystem>

#include "tools/bake/resource_folder.hpp"

namespace bake {

void bake_sounds(const std::filesystem::path& cache_folder, resource_folder& resources);

}  // namespace bake
