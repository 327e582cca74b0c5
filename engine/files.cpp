#include "engine/files.hpp"

#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <fstream>
#include <map>
#include <system_error>

#include "engine/guard.hpp"

namespace engine::files {

namespace fs = std::filesystem;

namespace {
std::array<fs::path, 4>& places() {
    static std::array<fs::path, 4> folders = {"resources", "documents", "temporary", "caches"};
    return folders;
}

std::string system_says(const fs::path& file) { return file.string() + ": " + std::generic_category().message(errno); }

// Whole on the disk before it takes the old one's place, so that a crash leaves one or the other.
bool replace(const fs::path& file, std::string_view content) {
    const fs::path fresh = file.string() + ".new";
    std::FILE* out = std::fopen(fresh.c_str(), "wb");
    if (!out) return false;
    const bool written = std::fwrite(content.data(), 1, content.size(), out) == content.size() &&
                         std::fflush(out) == 0 && fsync(fileno(out)) == 0;
    return (std::fclose(out) == 0) & written && std::rename(fresh.c_str(), file.c_str()) == 0;
}

// "line:column" of a byte, as editors count.
std::string place_in(std::string_view text, std::size_t byte) {
    const std::string_view before = text.substr(0, byte ? byte - 1 : 0);
    const auto line = 1 + std::ranges::count(before, '\n');
    const auto column = before.size() - (before.rfind('\n') + 1) + 1;
    return std::to_string(line) + ":" + std::to_string(column);
}
}  // namespace

void use(folder which, fs::path place) { places()[static_cast<std::size_t>(which)] = std::move(place); }

fs::path path(folder in, std::string_view name) {
    const fs::path inside = fs::path(name).lexically_normal();
    if (inside.is_absolute() || (!inside.empty() && *inside.begin() == "..")) {
        report_error("a file name leads out of its folder: " + std::string(name));
        return {};
    }
    return places()[static_cast<std::size_t>(in)] / inside;
}

bool exists(folder in, std::string_view name) {
    std::error_code failed;
    return fs::is_regular_file(path(in, name), failed);
}

std::optional<std::string> read(folder in, std::string_view name) {
    if (!exists(in, name)) return {};
    const fs::path file = path(in, name);
    std::error_code failed;
    std::string content(fs::file_size(file, failed), '\0');
    std::ifstream stream(file, std::ios::binary);
    if (failed || !stream.read(content.data(), static_cast<std::streamsize>(content.size()))) return {};
    return content;
}

bool write(folder in, std::string_view name, std::string_view content) {
    const fs::path file = path(in, name);
    if (file.empty()) return false;
    std::error_code failed;
    fs::create_directories(file.parent_path(), failed);
    const bool replaced = replace(file, content);
    if (!replaced) report_error("a file can't be written: " + system_says(file));
    return replaced;
}

bool remove(folder in, std::string_view name) {
    std::error_code failed;
    return fs::remove(path(in, name), failed);
}

void set_aside(folder in, std::string_view name) {
    const fs::path file = path(in, name);
    std::error_code failed;
    if (!file.empty()) fs::rename(file, file.string() + ".damaged", failed);
}

std::vector<std::string> list(folder in, std::string_view directory) {
    std::vector<std::string> names;
    std::error_code failed;
    for (const auto& entry : fs::directory_iterator(path(in, directory), failed)) {
        names.push_back(entry.path().filename().string());
    }
    std::ranges::sort(names);
    return names;
}

const json& data(std::string_view name) {
    static auto& kept = *new std::map<std::string, json, std::less<>>;
    if (const auto found = kept.find(name); found != kept.end()) return found->second;
    json& record = kept[std::string(name)];
    const auto text = read(folder::resources, name);
    if (!text) return report_error("no such data file: " + std::string(name)), record;
    try {
        record = json::parse(*text);
    } catch (const json::parse_error& error) {
        const std::string what = error.what();
        report_error(std::string(name) + ":" + place_in(*text, error.byte) + ": " + what.substr(what.find(": ") + 2));
    }
    return record;
}

}  // namespace engine::files
