// The figures that move: a folder of art/ with a "skins.json" holds puppets, their clothes and what they hold, and becomes
// a skeleton in the published 3.8 layout, its atlas, and one page with all that a figure can wear at a time.
#pragma once

#include <vector>

#include "tools/bake/drawings/serving.hpp"

namespace bake {

// `rigs`: what each clip book tells of its rig (tools/clips/bake.py).
std::vector<recipe> figure_recipes(const std::vector<json>& rigs);

// Throws when a clip shows what no skin has; the skeletons lie in `resources` by then.
void check_clips(const std::vector<json>& rigs, const std::filesystem::path& resources);

}  // namespace bake
