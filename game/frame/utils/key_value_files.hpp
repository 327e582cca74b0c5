// Flat lists of keys and values in a text file: "key<=>value~key<=>value~". Nothing is escaped, so neither holds "~" or "<=>".
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace utils {

using key_values = std::map<std::string, std::string, std::less<>>;

void save_key_values(const key_values& values, std::string_view name);  // into the documents folder
std::optional<key_values> load_key_values(std::string_view name);       // none: there is no such file

}  // namespace utils
