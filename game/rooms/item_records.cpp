#include "game/rooms/item_records.hpp"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "game/rooms/item_parts.hpp"
#include "game/rooms/screen_number.hpp"

using engine::json;

// [{"key": "insert_bounds", "value": {…}}] is {"insert_bounds": {…}}.
static json controls_of(const json& written) {
    if (!written.is_array()) return written;
    json controls = json::object();
    for (const json& each : written) controls[each.value("key", "")] = each.value("value", json::object());
    return controls;
}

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
    if (record.contains("controls")) placement.data["controls"] = controls_of(record["controls"]);
}

namespace {

// The drawing's parts, changed and completed by those of the table. One without a name is called by its place. What the
// table only says of a part is left out with that part.
std::vector<json> merged(const json& drawn, const json& listed) {
    std::vector<json> parts(drawn.begin(), drawn.end());
    for (json part : listed) {
        if (!part.contains("name")) part["name"] = part.value("idx", "image_" + std::to_string(parts.size() + 1));
        auto same = std::ranges::find(parts, part["name"], [](const json& p) { return p.at("name"); });
        if (same != parts.end()) same->update(part);
        else if (drawn.empty() || !only_holds_others(part)) parts.push_back(part);
    }
    return parts;
}

// An entry may be like one that is like a third, but they must exist, and none may be like itself.
void check_patterns(const json& entries, std::string id) {
    for (std::set<std::string> before; !id.empty(); id = entries[id].value("like", "")) {
        if (!entries.contains(id)) throw std::invalid_argument("like: there is no kind " + id);
        if (!before.insert(id).second) throw std::invalid_argument("like: it would be like itself");
    }
}

bool is_drawn(const std::string& drawing) { return engine::files::data("data/parts.json").contains(drawing); }

// `own` is the drawing of its name.
std::string drawing_of(const json& look, const std::string& own) {
    const std::string drawing = look.value("drawing", own);
    return look.contains("skin") ? drawing + "_" + look["skin"].get<std::string>() : drawing;
}

std::string items_file(std::string_view table) { return "data/rooms/" + std::string(table) + "/items.json"; }

// An entry as each of its variants changes it.
std::vector<json> looks(const json& entry) {
    std::vector<json> all;
    for (const json& variant : entry.value("variants", json::array({json::object()}))) {
        all.push_back(entry);
        all.back().merge_patch(variant);
    }
    return all;
}

}  // namespace

// The entry with what it takes from the one that it is `like`.
json item_definitions::complete(const json& entries, const std::string& id) {
    check_patterns(entries, id);
    json entry = entries.at(id);
    if (!entry.contains("like")) return entry;
    json result = complete(entries, entry["like"]);
    json parts = result.value("parts", json::array());
    for (const json& part : entry.value("parts", json::array())) parts.push_back(part);
    result.merge_patch(entry);
    result["parts"] = parts;
    result["patterns"].push_back(entry["like"]);
    return result;
}

item_definitions::item_definitions(std::string_view table, const json& entries)
    : drawings_("rooms/" + std::string(table) + "/") {
    const std::string file = items_file(table);
    for (const auto& [id, entry] : entries.items()) {
        const auto report = [&](const std::string& mistake) { engine::report_error(file + ": " + id + ": " + mistake); };
        try {
            const json whole = complete(entries, id);
            kinds_[id] = make(id, whole);
            const auto is_like_it = [&](const json& other) { return other.value("like", "") == id; };
            const bool is_pattern = !is_drawn(drawings_ + id) && !whole.contains("drawing") &&  // for its looks, or for others
                                    (whole.contains("variants") || std::ranges::any_of(entries, is_like_it));
            for (const json& look : looks(whole))
                if (const auto drawing = drawing_of(look, drawings_ + id); !is_pattern && !drawing.empty() && !is_drawn(drawing))
                    report("there is no drawing " + drawing);
        } catch (const std::exception& mistake) {
            report(mistake.what());
        }
    }
}

const item_definitions& item_definitions::of(std::string_view table) {
    static std::map<std::string, item_definitions, std::less<>> tables;
    auto found = tables.find(table);
    if (found == tables.end())
        found = tables.emplace(table, item_definitions(table, engine::files::data(items_file(table)))).first;
    return found->second;
}

std::vector<item_definition> item_definitions::make(const std::string& id, const json& entry) const {
    const json& drawings = engine::files::data("data/parts.json");
    std::vector<item_definition> result;
    for (const json& all : looks(entry)) {
        const std::string drawing = drawing_of(all, drawings_ + id);
        result.push_back({all.value("properties", json::object()), all.value("callbacks", json::object()),
                          all.value("controls", json::object()), all.value("add_functions", std::vector<std::string>()),
                          merged(drawings.value(drawing, json::array()), all.value("parts", json::array())),
                          all.value("count_idx", ""), all.value("touchable", false),
                          all.value("patterns", std::vector<std::string>())});
    }
    return result;
}

bool item_definitions::knows(std::string_view id) const {
    return kinds_.contains(id) || is_drawn(drawings_ + std::string(id));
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
