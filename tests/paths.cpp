/*
 * Climbs from the running program's own file to the nearest folder that holds resources, and takes
 * the sources from the folder around it.
 */
#include "tests/paths.hpp"

#include <filesystem>

namespace paths {
namespace {
std::filesystem::path build_folder() {
    auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    while (folder.has_relative_path() && !exists(folder / "resources")) folder = folder.parent_path();
    return folder;
}
}  // namespace
const std::string resources = build_folder() / "resources", sources = build_folder().parent_path();
}  // namespace paths
