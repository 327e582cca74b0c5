// What the tables of the rooms say and nobody reads: misspelled properties, mostly. Code asks a table by names in quotes
// and by the fields of records; whoever writes tables learns at the next `./play` which of his names aren't among them.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace bake {

// Each with file, item and key. `project` is the folder of game/ and data/.
std::vector<std::string> unread_keys(const std::filesystem::path& project);

}  // namespace bake
