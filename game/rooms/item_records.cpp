#include "game/rooms/item_records.hpp"

#include <algorithm>

#include "engine/files.hpp"
#include "game/rooms/screen_number.hpp"

using engine::json;

void from_json(const json& record, item_placement& placement) {
    auto text = [&](const char* key, std::string& into) { into = record.value(key, ""); };
    text(record.contains("name") ? "name" : "idx", placement.name);
    text("id", placement.id);
    text("def", placement.def);
    text("layer", placement.layer);
    text("type", placement.type);
    text("count_idx", placement.count_idx);
    placement.x = screen_number(record, "x");
    placement.y = screen_number(record, "y");
    placement.rotation = record.value("rotation", record.value("r", 0.0f));
    const float scale = record.value("scale", 1.0f);
    placement.scale_x = record.value("scale_x", scale);
    placement.scale_y = record.value("scale_y", scale);
    if (auto parent = record.find("default_parent"); parent != record.end())
        placement.default_parent = {parent->value("idx", ""), parent->value("layer", "")};
    placement.item_id = record.value("item_id", 0);
    placement.touchable = record.value("touchable", false);
    placement.data = record;
}

namespace {

// The drawing's parts, changed and completed by those of the table.
std::vector<json> merged(const json& drawn, const json& listed) {
    std::vector<json> parts(drawn.begin(), drawn.end());
    for (const json& part : listed) {
        auto same = std::ranges::find(parts, part.value("name", ""), [](const json& p) { return p.value("name", ""); });
        if (same == parts.end()) parts.push_back(part);
        else same->update(part);
    }
    return parts;
}

}  // namespace

// The entry with what it takes from the one that it is `like`.
json item_definitions::complete(const json& entries, const std::string& id) {
    json entry = entries.at(id);
    if (!entry.contains("like")) return entry;
    json result = complete(entries, entry["like"]);
    json parts = result.value("parts", json::array());
    for (const json& part : entry.value("parts", json::array())) parts.push_back(part);
    result.merge_patch(entry);
    result["parts"] = parts;
    return result;
}

item_definitions::item_definitions(std::string_view table) : drawings_("rooms/" + std::string(table) + "/") {
    const json entries = engine::files::read_data("data/" + drawings_ + "items.json");
    for (const auto& [id, entry] : entries.items()) kinds_[id] = make(id, complete(entries, id));
}

const item_definitions& item_definitions::of(std::string_view table) {
    static std::map<std::string, item_definitions, std::less<>> tables;
    auto found = tables.find(table);
    if (found == tables.end()) found = tables.emplace(table, item_definitions(table)).first;
    return found->second;
}

std::vector<item_definition> item_definitions::make(const std::string& id, const json& entry) const {
    const json& drawings = engine::files::data("data/parts.json");
    std::vector<item_definition> result;
    for (const json& variant : entry.value("variants", json::array({json::object()}))) {
        json all = entry;
        all.merge_patch(variant);
        std::string drawing = all.value("drawing", drawings_ + id);
        if (all.contains("skin")) drawing += "_" + all["skin"].get<std::string>();
        result.push_back({all.value("properties", json::object()), all.value("callbacks", json::object()),
                          all.value("controls", json::object()), all.value("add_functions", std::vector<std::string>()),
                          merged(drawings.value(drawing, json::array()), all.value("parts", json::array())),
                          all.value("count_idx", ""), all.value("touchable", false)});
    }
    return result;
}

bool item_definitions::knows(std::string_view id) const {
    return kinds_.contains(id) || engine::files::data("data/parts.json").contains(drawings_ + std::string(id));
}

int item_definitions::variants(std::string_view id) const {
    auto found = kinds_.find(id);
    return found == kinds_.end() ? 1 : int(found->second.size());
}

const item_definition& item_definitions::find(std::string_view id, int variant) const {
    auto found = kinds_.find(id);
    if (found == kinds_.end()) found = kinds_.emplace(id, make(std::string(id), json::object())).first;
    const auto& variants = found->second;
    return variants[std::clamp(variant, 1, int(variants.size())) - 1];
}
