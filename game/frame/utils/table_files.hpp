// Records kept as JSON files in the documents folder.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/files.hpp"

namespace utils {

std::optional<engine::json> decode(std::string_view text);  // none: no JSON, or nested beyond reason
std::string encode(const engine::json& record);

engine::json loadTable(std::string_view name);                    // null: there is none
void saveTable(const engine::json& record, std::string_view name);  // the game doesn't wait for the disk
bool fileExists(std::string_view name);

}  // namespace utils
