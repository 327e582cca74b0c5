#include "tools/bake/files.hpp"

#include <fstream>
#include <iterator>
#include <stdexcept>

namespace bake {

namespace fs = std::filesystem;

std::string read(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw std::runtime_error(file.string() + ": can't be read");
    return {std::istreambuf_iterator<char>(in), {}};
}

json read_json(const fs::path& file) try {
    return json::parse(read(file));
} catch (const json::exception& problem) {
    const std::string message = problem.what();
    throw std::runtime_error(file.string() + ": " + message.substr(message.find("] ") + 2));  // without its number
}

void write(const fs::path& file, std::string_view content) {
    if (file.has_parent_path()) fs::create_directories(file.parent_path());
    std::ofstream out(file, std::ios::binary);
    if (!out.write(content.data(), std::ssize(content)).flush()) throw std::runtime_error(file.string() + ": can't be written");
}

}  // namespace bake
