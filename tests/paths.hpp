// Where tests and benches find the baked resources and the sources: in the build folder and around it, so that those
// of a copied project test the copy.
#pragma once

#include <string>

namespace paths {
extern const std::string resources, sources;
}
