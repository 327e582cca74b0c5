#include "tools/bake/pictures.hpp"

#include <algorithm>
#include <iterator>
#include <numeric>
#include <stdexcept>
#include <vector>

#include "tools/bake/cores.hpp"
#include "tools/bake/drawing.hpp"
#include "tools/bake/pages.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

struct settings {
    json pages = json::parse(read("art/pages.json"));
    json palette = json::parse(read("art/palette.json"));
    double scale = pages.at("scale");  // pixels a point

    // A folder's pictures share pages; so do those of all folders below one that is listed.
    std::string group_of(const fs::path& drawing) const {
        const std::string folder = drawing.parent_path().lexically_relative("art");
        for (const json& shared : pages.at("together"))
            if ((folder + "/").starts_with(shared.get<std::string>() + "/")) return shared;
        return folder;
    }
};

// What becomes of one drawing: its pictures, and its entries in the tables.
struct plate {
    std::vector<picture> pictures;
    json parts = json::object(), sheets = json::object();
};

void serve_whole(plate& to, drawing& from, const std::string& name, double scale) {
    to.pictures.push_back({name + ".png", from.whole(scale), from.width(), from.height()});
}

void serve_parts(plate& to, drawing& from, const std::string& name, double scale) {
    json& entries = to.parts[name] = json::array();
    for (part& part : from.parts(scale)) {
        if (part.picture.width) {
            const bool is_mask = part.entry.contains("mask");
            json& where = is_mask ? part.entry["mask"] : part.entry;
            const std::string file = name + "/" + part.entry["name"].get<std::string>() + (is_mask ? "_mask.png" : ".png");
            where["image"] = file;
            to.pictures.push_back({file, std::move(part.picture), where["width"], where["height"]});
        }
        entries.push_back(std::move(part.entry));
    }
}

// A drawing's own table may name skins; each gives a further drawing, "NAME_SKIN".
plate serve(const fs::path& file, const settings& settings) {
    const std::string name = file.lexically_relative("art").replace_extension();
    const fs::path beside = fs::path(file).replace_extension(".json");
    const json table = fs::exists(beside) ? json::parse(read(beside)) : json::object();
    const auto serve_as = name.starts_with("images/") ? serve_whole : serve_parts;

    const json skins = table.value("skins", json::object());

    plate result;
    drawing plain(file);
    serve_as(result, plain, name, settings.scale);
    for (const auto& [skin, classes] : skins.items()) {
        drawing other(file);
        other.recolour(classes, settings.palette);
        serve_as(result, other, name + "_" + skin, settings.scale);
    }
    if (table.contains("frames") || table.contains("numFrames")) result.sheets[name] = table;
    return result;
}

void make_group(const fs::path& folder, const std::vector<fs::path>& drawings, const settings& settings) {
    std::vector<plate> plates(drawings.size());
    std::vector<std::size_t> numbers(drawings.size());
    std::iota(numbers.begin(), numbers.end(), 0);
    on_all_cores(numbers, [&](std::size_t i) {
        try {
            plates[i] = serve(drawings[i], settings);
        } catch (const std::exception& problem) {
            throw std::runtime_error(drawings[i].string() + ": " + problem.what());
        }
    });

    json table = {{"pages", json::array()}, {"pictures", json::object()}, {"parts", json::object()}, {"sheets", json::object()}};
    std::vector<picture> pictures;
    for (plate& plate : plates) {
        std::ranges::move(plate.pictures, std::back_inserter(pictures));
        table["parts"].update(plate.parts);
        table["sheets"].update(plate.sheets);
    }
    const std::vector<pixel_box> pages = arrange(pictures);
    for (const pixel_box& page : pages) table["pages"].push_back({{"width", page.width()}, {"height", page.height()}});
    for (const picture& p : pictures)
        table["pictures"][p.name] = {{"page", p.page}, {"x", p.x}, {"y", p.y}, {"w", p.pixels.width},
                                     {"h", p.pixels.height}, {"width", p.width}, {"height", p.height}};
    std::vector<std::size_t> page_numbers(pages.size());
    std::iota(page_numbers.begin(), page_numbers.end(), 0);
    on_all_cores(page_numbers, [&](std::size_t i) {
        write_page(folder / (std::to_string(i) + ".page"), pages[i], pictures, int(i));
    });
    write(folder / "table.json", table.dump());
}

std::map<std::string, std::vector<fs::path>> groups(const settings& settings) {
    std::map<std::string, std::vector<fs::path>> result;
    for (const auto& entry : fs::recursive_directory_iterator("art")) {
        const fs::path& file = entry.path();
        if (file.extension() == ".svg" && !file.string().starts_with("art/heroes/")) result[settings.group_of(file)].push_back(file);
    }
    for (auto& [group, drawings] : result) std::ranges::sort(drawings);
    return result;
}

}  // namespace

void bake_pictures(const cache& cache, resource_folder& resources) {
    const settings settings;
    const auto all = groups(settings);
    std::map<std::string, fs::path> folders;
    for (const auto& [group, drawings] : all) folders[group];
    on_all_cores(folders, [&](auto& item) {
        auto& [group, folder] = item;
        digest key = tool_digest("tools/bake");
        key.add_file("art/pages.json").add_file("art/palette.json");
        for (const fs::path& drawing : all.at(group)) {
            key.add_file(drawing);
            if (fs::path table = fs::path(drawing).replace_extension(".json"); fs::exists(table)) key.add_file(table);
        }
        folder = cache.get(key.text(), [&](const fs::path& to) { make_group(to, all.at(group), settings); });
    });

    json pictures = {{"scale", settings.scale}, {"pages", json::array()}, {"pictures", json::object()}};
    json parts = json::object();
    for (const auto& [group, folder] : folders) {
        json table = json::parse(read(folder / "table.json"));
        const std::size_t first = pictures["pages"].size();
        for (std::size_t i = 0; i < table["pages"].size(); ++i) {
            std::string file = group + "-" + std::to_string(i) + ".page";
            std::ranges::replace(file, '/', '-');
            table["pages"][i]["file"] = "pages/" + file;
            pictures["pages"].push_back(table["pages"][i]);
            resources.put("pages/" + file, folder / (std::to_string(i) + ".page"));
        }
        for (auto& [name, picture] : table["pictures"].items()) {
            picture["page"] = picture["page"].get<std::size_t>() + first;
            pictures["pictures"][name] = std::move(picture);
        }
        parts.update(table["parts"]);
        for (const auto& [name, sheet] : table["sheets"].items()) resources.put_text(name + ".json", sheet.dump());
    }
    resources.put_text("pictures.json", pictures.dump());
    resources.put_text("data/parts.json", parts.dump());
}

}  // namespace bake
