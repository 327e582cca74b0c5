/*
 * Goes by names first and by content second: `all` keeps the documents whose name up to the first
 * dot is known, or whose beginning is listed, `needed` narrows that down, and `makes_sense` judges
 * a single file by what it holds.
 */
#include "game/frame/kept_files.hpp"

#include <algorithm>
#include <set>

#include "engine/files.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/utils/table_files.hpp"

namespace kept_files {
namespace {

namespace files = engine::files;

// Cuts at the first dot, so "hall.json" and "hall.json.new" both give "hall".
std::string without_endings(const std::string& name) { return name.substr(0, name.find('.')); }

std::set<std::string> known_names() {
    const engine::json& table = files::data("data/kept_files.json");
    std::set<std::string> names = table.at("names");
    std::ranges::copy(files::list(files::folder::resources, "data/rooms"), std::inserter(names, names.end()));
    for (const auto& made : files::made())
        if (made.find('/') == made.npos) names.insert(without_endings(made));
    return names;
}

}  // namespace

std::vector<std::string> all() {
    const auto names = known_names();
    const std::vector<std::string> beginnings = files::data("data/kept_files.json").at("beginnings");
    std::vector<std::string> found = files::list(files::folder::documents);
    std::erase_if(found, [&](const std::string& file) {
        return !names.contains(without_endings(file)) &&
               std::ranges::none_of(beginnings, [&](const auto& beginning) { return file.starts_with(beginning); });
    });
    // Files in subfolders come straight from the game's own list, without a match by name.
    for (const auto& made : files::made())
        if (made.find('/') != made.npos) found.push_back(made);
    return found;
}

std::vector<std::string> needed() {
    auto files = all();
    std::erase_if(files, [](const std::string& file) {
        return file.find('/') != file.npos || file.find(".damaged") != file.npos || file.ends_with(".new");
    });
    return files;
}

bool makes_sense(const std::string& name, const std::string& content) {
    constexpr std::string_view end_of_picture = "IEND\xae\x42\x60\x82";
    if (name == save_file::name) return save_file::understand(content).has_value();
    // A PNG closes with this chunk, so a picture that was cut short while it was written fails.
    if (name.ends_with(".png")) return content.ends_with(end_of_picture);
    return utils::decode(content).has_value();
}

}  // namespace kept_files
