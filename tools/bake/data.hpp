// The data that designers write: files go to the game as they are; texts, written key by key for all languages side by
// side in "data/texts", become one table a language.
#pragma once

#include "tools/bake/resource_folder.hpp"

namespace bake {

void bake_data(resource_folder& resources);

}  // namespace bake
