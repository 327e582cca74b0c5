// Where tests and benches find the baked resources and the sources. The names stand in one object file of their own,
// so that everything else compiles to the same code in every checkout.
#pragma once

#include <string>

namespace paths {
extern const std::string resources, sources;
}
