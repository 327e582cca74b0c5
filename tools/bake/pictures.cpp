/*
 * Makes one recipe for each folder under art/ that holds drawings, and leaves the drawing itself
 * until the recipe is called for. A recipe's key is built from the tool, the shared settings and
 * the files its drawings come from. When it runs, its drawings are made on several cores, each
 * into a dish of its own, and the dishes are joined afterwards in the order of the paths. Paths
 * are relative, so the working folder must be the one that holds art/.
 */
#include "tools/bake/pictures.hpp"

#include <algorithm>
#include <iterator>
#include <map>
#include <numeric>
#include <stdexcept>

#include "tools/bake/cores.hpp"
#include "tools/bake/drawing.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

void add_whole(dish& to, drawing& from, const std::string& name) {
    to.pictures.push_back({name + ".png", from.whole(resolution()), from.width(), from.height()});
}

void add_parts(dish& to, drawing& from, const std::string& name) {
    json& entries = to.parts[name] = json::array();
    for (part& part : from.parts(resolution())) {
        // A part without a picture has width 0; it still gets its entry, but no file.
        if (part.picture.width) {
            const bool is_mask = part.entry.contains("mask");
            // A mask's file and size stand in the entry's "mask", those of a plain picture in the
            // entry itself. Part "arm" of "pets/cat" becomes "pets/cat/arm.png" or
            // "pets/cat/arm_mask.png".
            json& where = is_mask ? part.entry["mask"] : part.entry;
            const std::string file = name + "/" + part.entry["name"].get<std::string>() + (is_mask ? "_mask.png" : ".png");
            where["image"] = file;
            to.pictures.push_back({file, std::move(part.picture), where["width"], where["height"]});
        }
        // The entry moves last, because `where` points into it until here.
        entries.push_back(std::move(part.entry));
    }
}

// A drawing's own table may name skins; each gives a further drawing, "NAME_SKIN".
dish make(const fs::path& file) try {
    // "art/images/ui/home.svg" gives "images/ui/home", which make goes by to choose between a
    // whole picture and parts.
    const std::string name = file.lexically_relative("art").replace_extension();
    const fs::path beside = fs::path(file).replace_extension(".json");
    const json table = fs::exists(beside) ? read_json(beside) : json::object();
    const json skins = table.value("skins", json::object()), palette = read_json("art/palette.json");
    const auto add = name.starts_with("images/") ? add_whole : add_parts;

    dish result;
    drawing plain(file);
    add(result, plain, name);
    for (const auto& [skin, classes] : skins.items()) {
        // Each skin starts again from the file, so that the colours of one can't reach the next.
        drawing other(file);
        other.recolour(classes, palette);
        add(result, other, name + "_" + skin);
    }
    if (table.contains("frames") || table.contains("numFrames")) result.files[name + ".json"] = table;
    return result;
} catch (const std::exception& problem) {
    throw std::runtime_error(file.string() + ": " + problem.what());
}

dish make_together(const std::vector<fs::path>& drawings) {
    // Has its full size before the work starts: each call writes only its own element, so the
    // calls need no lock.
    std::vector<dish> each(drawings.size());
    std::vector<std::size_t> numbers(drawings.size());
    std::iota(numbers.begin(), numbers.end(), 0);
    on_all_cores(numbers, [&](std::size_t i) { each[i] = make(drawings[i]); });

    dish result;
    for (dish& one : each) {
        std::ranges::move(one.pictures, std::back_inserter(result.pictures));
        // Where two drawings give the same name, the later one's entry stays.
        result.parts.update(one.parts);
        result.files.update(one.files);
    }
    return result;
}

}  // namespace

double resolution() {
    static const double scale = read_json("art/pictures.json").at("scale");
    return scale;
}

std::vector<recipe> picture_recipes() {
    std::map<std::string, std::vector<fs::path>> groups;
    for (const auto& entry : fs::recursive_directory_iterator("art"))
        if (entry.path().extension() == ".svg" && !fs::exists(entry.path().parent_path() / "skins.json"))
            groups[entry.path().parent_path().lexically_relative("art")].push_back(entry.path());

    std::vector<recipe> result;
    for (auto& [group, drawings] : groups) {
        // A directory is listed in no certain order; without sorting, the same files could give
        // another key.
        std::ranges::sort(drawings);
        digest key = tool_digest("tools/bake");
        key.add_file("art/pictures.json").add_file("art/palette.json");
        for (const fs::path& drawing : drawings) {
            // A change in the drawing, in what it takes in or in its table gives a new key, and so
            // does a table that is added or taken away.
            key.add_file(drawing);
            for (const fs::path& other : taken_in_by(drawing)) key.add_file(other);
            if (fs::path table = fs::path(drawing).replace_extension(".json"); fs::exists(table)) key.add_file(table);
        }
        // The function holds its own copy of the paths, since groups is gone when it runs.
        result.push_back({group, key, [drawings] { return make_together(drawings); }});
    }
    return result;
}

}  // namespace bake
