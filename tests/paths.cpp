#include "tests/paths.hpp"

#include <filesystem>

namespace paths {
namespace {
const std::filesystem::path build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
}
const std::string resources = build / "resources", sources = build.parent_path();
}  // namespace paths
