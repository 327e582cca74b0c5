#include "tools/bake/tables.hpp"

#include <stdexcept>

#include "game/devtools/tables/table_shapes.hpp"
#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

// By the first part of a file's name that the description knows.
std::string shape_of(const std::string& file, const json& described) {
    for (const auto& [part, shape] : described.at("art").items())
        if (file.find(part) != file.npos) return shape;
    return "any";
}

}  // namespace

void check_tables() {
    const json described = read_json("data/tables.json"), palette = read_json("art/palette.json");
    const auto wrong_paint = [&palette](const nlohmann::json& name) -> std::string {
        return name.is_string() && palette.contains(name) ? "" : "art/palette.json has no " + name.dump();
    };
    const table_shapes shapes(described, {{"paint", wrong_paint}});

    std::string mistakes;
    for (const auto& entry : fs::recursive_directory_iterator("art")) {
        if (entry.path().extension() != ".json") continue;
        const std::string file = entry.path();
        nlohmann::json table = read_json(file);
        for (const std::string& mistake : shapes.mend(table, shape_of(file, described), file))
            mistakes += mistake + "\n";
    }
    if (mistakes.empty()) return;
    mistakes.pop_back();
    throw std::runtime_error(mistakes);
}

}  // namespace bake
