// Records kept as JSON files: written whole into the documents folder, or not at all.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/files.hpp"

namespace utils {

std::optional<engine::json> decode(std::string_view text);  // none: no JSON, or nested beyond reason
std::string encode(const engine::json& record);

// Null when there is no such file, or when it can't be read or decoded; that one is set aside.
engine::json loadTable(std::string_view name, engine::files::folder in = engine::files::folder::documents);
bool saveTable(const engine::json& record, std::string_view name);
void saveTable_soon(const engine::json& record, std::string_view name);  // while the game goes on
bool fileExists(std::string_view name, engine::files::folder in = engine::files::folder::documents);

}  // namespace utils
