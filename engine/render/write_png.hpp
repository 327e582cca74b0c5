// What was drawn, as a PNG file.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// `pixels` as a drawn texture answers them. Whole or not at all; answers "", or what went wrong.
std::string write_png(const std::filesystem::path& file, std::string_view pixels);

}  // namespace engine
