/*
 * Decides by name alone which of two pages a picture belongs on, and merges two packed text
 * atlases into one JSON record. skeletal::atlas parses the texts, and its pages and regions are
 * copied field by field. No picture is opened, since the loader merely returns a path.
 */
#include "tools/atlas/heroes_atlas.hpp"

#include <algorithm>
#include <set>

#include "skeleton/atlas.hpp"

namespace {

using nlohmann::json;

const std::string pictures = "images/spine/";

// What lies over a hero in full has a page of its own.
bool is_on_second_page(std::string_view name) {
    // The slash ends the folder's name, so 12/x matches but 120/x doesn't; glow and frozen count
    // anywhere in the name.
    constexpr std::string_view folders[] = {"12/", "13/", "12_over/", "13_over/"};
    return name.find("glow") != name.npos || name.find("frozen") != name.npos ||
           std::ranges::any_of(folders, [&](auto folder) { return name.starts_with(folder); });
}

std::string without(std::string_view part, std::string text) {
    // part must not be empty, or find would hit the same place forever.
    for (auto at = text.find(part); at != text.npos; at = text.find(part, at)) text.erase(at, part.size());
    return text;
}

json record_of(const skeletal::atlas_page& page) {
    return {{"name", page.name}, {"width", page.width}, {"height", page.height}, {"minFilter", page.minFilter},
            {"magFilter", page.magFilter}, {"uWrap", page.uWrap}, {"vWrap", page.vWrap},
            {"texture", {{"type", "image"}, {"filename", page.texture}}}};
}

// page counts from 1. rotate is true for 90 degrees alone; other turns show only in degrees.
json record_of(const skeletal::atlas_region& region, const std::string& name, int page) {
    return {{"name", name}, {"index", name}, {"page", page}, {"x", region.x}, {"y", region.y}, {"width", region.width},
            {"height", region.height}, {"u", region.u}, {"v", region.v}, {"u2", region.u2}, {"v2", region.v2},
            {"offsetX", region.offsetX}, {"offsetY", region.offsetY}, {"originalWidth", region.originalWidth},
            {"originalHeight", region.originalHeight}, {"rotate", region.degrees == 90}, {"degrees", region.degrees}};
}

}  // namespace

std::array<std::string, 2> heroes_atlas::page_lists(const json& atlas) {
    // The set sorts the names and drops repeated ones.
    std::set<std::string> names;
    for (const json& region : atlas.at("regions")) names.insert(region.at("name"));
    std::array<std::string, 2> lists;
    for (const std::string& name : names) {
        std::string& list = lists[is_on_second_page(name)];
        list += (list.empty() ? "" : "\n") + name;
    }
    return lists;
}

json heroes_atlas::merged(const std::array<std::string, 2>& text_atlases) {
    json regions = json::array(), pages = json::array();
    for (const std::string& text : text_atlases) {
        skeletal::atlas read;
        read.parse(text, [](const std::string& page) { return pictures + page; });
        // Each text is expected to hold one page, and at throws if there is none. The regions get
        // the number of the page just added.
        pages.push_back(record_of(*read.pages.at(0)));
        const int page = int(pages.size());
        for (const auto& [name, region] : read.regions)
            regions.push_back(record_of(region, without("atlas_" + std::to_string(page) + "/", name), page));
    }
    return {{"regions", regions}, {"pages", pages}};
}
