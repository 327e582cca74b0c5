#include "game/minigames/fruits/definitions.hpp"

#include "engine/files.hpp"
#include "game/items/common/fruit_parts.hpp"
#include "game/minigames/common/read_places.hpp"

namespace fruits {

using engine::json, engine::point;

namespace {

std::string picture(const json& of) { return dirs_def::mg_fruits + of.at("image").get_ref<const std::string&>(); }

}  // namespace

bool fruit_def::contains(point place) const {
    return std::ranges::any_of(polygons, [place](const auto& each) { return engine::holds(each, place); });
}

const definitions& definitions::get() {
    static const definitions all;
    return all;
}

definitions::definitions() {
    const json& from = engine::files::data("data/minigames/artroom/fruits.json");
    for (const json& each : from.at("fruits")) {
        auto& made = fruits.emplace_back(fruit_def{int(fruits.size()) + 1, each.at("sort_index"), picture(each),
                                                   each.at("width"), each.at("height"), each.value("locked", false),
                                                   each.value("name", "")});
        for (const json& polygon : each.at("polygons")) made.polygons.push_back(read_corners(polygon));
    }
    for (const json& each : from.at("addons")) {
        auto& made = sets.emplace_back(addon_set{each.value("anchor", false)});
        for (const json& addon : each.at("def")) made.addons.push_back(fruit_addon(addon));
    }
    for (const json& each : from.at("boxes"))
        boxes.push_back({picture(each), read_place(each), each.at("set"), each.at("shadow")});
}

}  // namespace fruits
