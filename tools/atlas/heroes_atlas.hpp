// The heroes' pictures for whoever packs them by hand: which of them go on which of two pages, and the atlas that the game
// reads, made of the two text atlases that a packer has written.
#pragma once

#include <array>
#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

namespace heroes_atlas {

using nlohmann::json;

// The names for each page, sorted, one a line.
std::array<std::string, 2> page_lists(const json& atlas);
json merged(const std::array<std::string, 2>& text_atlases);

}  // namespace heroes_atlas
