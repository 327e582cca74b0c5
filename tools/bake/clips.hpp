// The clip books of art/motion: each is acted out by tools/clips and gives a file for every clip, and the rig it moves.
#pragma once

#include <vector>

#include "tools/bake/cache.hpp"
#include "tools/bake/files.hpp"
#include "tools/bake/resource_folder.hpp"

namespace bake {

std::vector<json> bake_clips(const cache& cache, resource_folder& resources);

// Throws the lines whose events nobody would hear, once the sounds are there.
void check_events(const std::vector<json>& rigs, const std::filesystem::path& resources);

}  // namespace bake
