// Whole files in and out; what can't be read or understood is thrown with its name and place.
#pragma once

#include <exception>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

namespace bake {

using json = nlohmann::ordered_json;

std::string read(const std::filesystem::path& file);
json read_json(const std::filesystem::path& file);
void write(const std::filesystem::path& file, std::string_view content);

[[noreturn]] void blame(const std::filesystem::path& file, const std::exception& problem);

// What goes wrong in `work` is thrown with the name of the file that it is about, once.
auto within(const std::filesystem::path& file, auto&& work) try {
    return work();
} catch (const std::exception& problem) {
    blame(file, problem);
}

}  // namespace bake
