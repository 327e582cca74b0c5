// AES-256 in CBC mode under a password. The same text always gives the same bytes, so that programs can compare what each
// of them has encrypted; it hides a text, but not that two texts are alike.
#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string encrypt(std::string_view text, std::string_view password);

}  // namespace engine
