// The clip books of art/motion: each is acted out by tools/clips and gives a file for every clip, and the rig it moves.
#pragma once

#include <nlohmann/json.hpp>
#include <vector>

#include "tools/bake/cache.hpp"
#include "tools/bake/resource_folder.hpp"

namespace bake {

std::vector<nlohmann::ordered_json> bake_clips(const cache& cache, resource_folder& resources);

}  // namespace bake
