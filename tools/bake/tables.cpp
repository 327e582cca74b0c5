/*
 * Collects mistakes as lines of one text and throws them together at the end, so that one run
 * shows them all. Tables that are needed but missing or empty come first. Then each JSON file
 * under art/ is checked against the shape that its path selects, and its skins against the classes
 * of the drawing beside it.
 */
#include "tools/bake/tables.hpp"

#include <set>
#include <stdexcept>

#include "game/tables/table_shapes.hpp"
#include "tools/bake/drawings/drawing.hpp"
#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

// By the first part of a file's name that the description knows.
std::string shape_of(const std::string& file, const json& described) {
    // The first match in the description's order wins, wherever it stands in the path, so a
    // narrower part must come before a wider one that also fits.
    for (const auto& [part, shape] : described.at("art").items())
        if (file.find(part) != file.npos) return shape;
    return "any";
}

// Nobody would see a colour for a class that the drawing beside the table lacks.
std::string unseen_classes(const fs::path& table, const json& skins) {
    const fs::path drawing = fs::path(table).replace_extension(".svg");
    if (skins.empty() || !fs::exists(drawing)) return "";
    std::set<std::string> known = classes_of(drawing);
    // A skin may also colour classes that come from the files the drawing takes in.
    for (const fs::path& other : taken_in_by(drawing)) known.merge(classes_of(other));
    std::string unseen;
    for (const auto& [skin, classes] : skins.items())
        for (const auto& [name, colour] : classes.items())
            if (!known.contains(name))
                unseen += table.string() + ": skins: " + skin + ": the drawing has no class " + name + "\n";
    return unseen;
}

// The game can't do without, and would blame all tables that name what stands in it.
std::string missing_tables(const json& described) {
    // As a set it names a file once, even if the description asks for it twice.
    std::set<fs::path> needed;
    for (const auto& [file, shape] : described.at("files").items()) needed.insert(file);
    // Each room needs the tables listed under "rooms"; of these, "common" needs only items.json.
    for (const auto& room : fs::directory_iterator("data/rooms"))
        for (const auto& [table, shape] : described.at("rooms").items())
            if (room.is_directory() && (room.path().filename() != "common" || table == "items.json"))
                needed.insert(room.path() / table);
    std::string missing;
    for (const fs::path& file : needed)
        if (!fs::exists(file)) missing += file.string() + " is missing\n";
        else if (read_json(file).empty()) missing += file.string() + " is empty\n";
    return missing;
}

}  // namespace

void check_tables() {
    const json described = read_json("data/tables.json"), palette = read_json("art/palette.json");
    // An empty answer means that the paint is known; a value that isn't a string counts as a
    // mistake, too.
    const auto wrong_paint = [&palette](const nlohmann::json& name) -> std::string {
        return name.is_string() && palette.contains(name) ? "" : "art/palette.json has no " + name.dump();
    };
    const table_shapes shapes(described, {{"paint", wrong_paint}});

    std::string mistakes = missing_tables(described);
    for (const auto& entry : fs::recursive_directory_iterator("art")) {
        if (entry.path().extension() != ".json") continue;
        const std::string file = entry.path();
        const json written = read_json(file);
        // mend works on a copy, so the skins below are still read as they were written.
        nlohmann::json table = written;
        const std::vector<std::string> told = shapes.mend(table, shape_of(file, described), file);
        for (const std::string& mistake : told) mistakes += mistake + "\n";
        // Waits until the shape is right, because unseen_classes takes the skins for objects
        // within an object.
        if (told.empty()) mistakes += unseen_classes(file, written.value("skins", json::object()));
    }
    if (mistakes.empty()) return;
    // Each mistake ends with a line break; the last one goes, and the text can't be empty here.
    mistakes.pop_back();
    throw std::runtime_error(mistakes);
}

}  // namespace bake
