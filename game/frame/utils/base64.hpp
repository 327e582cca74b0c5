// Base64 with the standard alphabet, padded with "=" and without line breaks.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace utils {

std::string base64_encode(std::string_view bytes);
std::optional<std::string> base64_decode(std::string_view text);  // none: it is no such text

}  // namespace utils
