// Where tests and benches find the baked resources and the sources: beside the program and around its folder, so that those
// of a copied project test the copy.
#pragma once

#include <string>

namespace paths {
extern const std::string resources, sources;
}
