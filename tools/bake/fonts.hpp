// The faces that "data/fonts.json" names, which come from the system's packages.
#pragma once

#include "tools/bake/resource_folder.hpp"

namespace bake {

void bake_fonts(resource_folder& to);

}  // namespace bake
