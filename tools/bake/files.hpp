// Whole files in and out; what can't be read or understood is thrown with its name and place.
#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <string_view>

namespace bake {

using json = nlohmann::ordered_json;

std::string read(const std::filesystem::path& file);
json read_json(const std::filesystem::path& file);
void write(const std::filesystem::path& file, std::string_view content);

// What goes wrong in `work` is thrown with the name of the file that it is about, once.
auto within(const std::filesystem::path& file, auto&& work) try {
    return work();
} catch (const std::exception& problem) {
    const std::string message = problem.what(), where = file.string() + ": ";
    throw std::runtime_error(message.starts_with(where) ? message : where + message);
}

}  // namespace bake
