// Records kept as JSON files: written whole into the documents folder, or not at all.
#pragma once

#include <string>
#include <string_view>

#include "engine/files.hpp"

namespace utils {

// Null when there is no such file, or when it can't be decoded; that one is set aside.
engine::json loadTable(std::string_view name, engine::files::folder in = engine::files::folder::documents);
bool saveTable(const engine::json& record, std::string_view name);
bool fileExists(std::string_view name, engine::files::folder in = engine::files::folder::documents);

}  // namespace utils
