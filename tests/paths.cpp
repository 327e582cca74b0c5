#include "tests/paths.hpp"

namespace paths {
const std::string resources = RESOURCES, sources = SOURCE_DIR;
}
