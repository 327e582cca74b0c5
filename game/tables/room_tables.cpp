#include "game/tables/room_tables.hpp"

#include <algorithm>
#include <cstring>
#include <functional>
#include <set>

#include "engine/files.hpp"
#include "game/rooms/item_parts.hpp"
#include "game/rooms/room_layout.hpp"

namespace tables {

namespace {

using engine::json;

// The entry, or one of its variants, with what it takes from others.
json whole(const json& kinds, const std::string& id, const json& own, int links = 9) {
    const json entry = kinds.value(id, json::object());
    const std::string pattern = entry.value("like", "");
    json result = pattern.empty() || links == 0 ? json::object() : whole(kinds, pattern, json::object(), links - 1);
    result.merge_patch(entry);
    result.merge_patch(own);
    return result;
}

// What a table says about a part is for one that the drawing has, unless it brings something of its own.
void check_parts(contents& all, const std::string& where, const std::string& drawing, const json& parts,
                 const std::string& room) {
    const json drawn = engine::files::data("data/parts.json").value(drawing, json());
    for (const json& part : parts) {
        const std::string name = part.value("name", ""), id = part.value("id", "");
        if (!id.empty() && !all.kinds_of(part.value("def", room)).knows(id))
            wrong(where, "parts: " + name + ": id: no kind " + id);
        if (only_holds_others(part) && !drawn.is_null() &&
            std::ranges::none_of(drawn, [&](const json& one) { return one.at("name") == name; }))
            wrong(where, "parts: the drawing has no part " + name);
    }
}

// Kinds that stand in a room, in another thing, or behind another kind.
std::set<std::string> used_kinds(contents& all) {
    std::set<std::string> ids;
    const std::function<void(const json&)> search = [&](const json& value) {
        for (const char* key : {"id", "like"})
            if (value.is_object() && value.contains(key) && value[key].is_string()) ids.insert(value[key]);
        if (value.is_structured()) std::ranges::for_each(value, search);
    };
    for (const auto& [file, table] : all.tables)
        if (file.starts_with("data/rooms/")) search(table);
    return ids;
}

// By kind or by name.
std::set<std::string> all_things(const contents& all) {
    std::set<std::string> things;
    for (const auto& [file, table] : all.tables) {
        if (file.starts_with("data/rooms/") && file.ends_with("/items.json"))
            for (const auto& [id, kind] : table.items()) things.insert(id);
        if (file.ends_with("/layout.json"))
            for (const item_placement item : table.value("room_items_def", json::array())) things.insert(item.name);
    }
    return things;
}

// What a thing says about others.
void check_others(const std::string& where, const json& thing, const std::set<std::string>& things) {
    for (const char* key :
         {"/controls/insertable_items", "/controls/not_insertable_items", "/properties/area_obstacles",
          "/properties/check_before", "/properties/hides", "/properties/darkens", "/properties/fruit",
          "/properties/fruit_id", "/properties/paper_copy"})
        for (const json& name : engine::json::array({thing.value(json::json_pointer(key), json())}).flatten())
            if (name.is_string() && !things.contains(name))
                wrong(where, std::strrchr(key, '/') + 1 + (": nothing is called " + name.get<std::string>()));
}

void check_kinds(contents& all, const std::string& room, const std::set<std::string>& used,
                 const std::set<std::string>& things) {
    const std::string file = "data/rooms/" + room + "/items.json";
    if (!engine::files::exists(engine::files::folder::resources, file)) return;
    all.kinds_of(room);  // reports what is wrong with an entry as a whole
    const json& kinds = all.of(file);
    const json& drawings = engine::files::data("data/parts.json");
    for (const auto& [id, kind] : kinds.items()) {
        if (!used.contains(id) && !drawings.contains("rooms/" + room + "/" + id) && !kind.contains("drawing"))
            wrong(file + ": " + id + ": ", "nothing is of this kind");
        std::vector<json> looks = kind.value("variants", std::vector<json>());
        looks.insert(looks.begin(), kind);
        for (const json& look : looks) {
            const json complete = whole(kinds, id, look);
            const std::string skin = complete.value("skin", "");
            const std::string drawing = complete.value("drawing", "rooms/" + room + "/" + id);
            check_parts(all, file + ": " + id + ": ", skin.empty() ? drawing : drawing + "_" + skin,
                        look.value("parts", json::array()), room);
            check_others(file + ": " + id + ": ", look, things);
        }
    }
}

// The buttons that change a thing's look offer what the shop has for it.
void check_links(contents& all, const std::string& room, const std::set<std::string>& things) {
    const json links = all.of("data/shop_item_links.json").value(room, json::object());
    const json& shop = all.of("data/shop_items.json");
    for (const auto& [thing, link] : links.items()) {
        const std::string where = "data/shop_item_links.json: " + room + ": " + thing + ": ";
        const std::string section = link.value("def", ""), looks = link.value("item_id", "");
        if (!things.contains(thing)) wrong(where, "the room has no such item");
        for (const std::string follower : link.value("linked", json::array()))
            if (!things.contains(follower) && !all.kinds_of(room).knows(follower))  // some are part of another
                wrong(where, "linked: the room has no item " + follower);
        if (!shop.value(section, json::object()).contains(looks))
            wrong(where, "data/shop_items.json has no looks \"" + looks + "\" in \"" + section + "\"");
    }
}

// Who stands in whom, before whom, and at which table.
void check_layout(contents& all, const std::string& room, const std::set<std::string>& things) {
    const std::string file = "data/rooms/" + room + "/layout.json";
    if (!all.of(file).contains("room_items_def")) return wrong(file + ": ", "room_items_def is missing");
    const std::vector<item_placement> placements = all.of(file)["room_items_def"];
    std::set<std::string> names;
    for (const item_placement& item : placements) names.insert(item.name);
    check_links(all, room, names);
    std::map<std::string, const item_definition*> built;
    for (const item_placement& item : placements) {
        const std::string where = file + ": " + (item.name.empty() ? item.id : item.name) + ": ";
        check_others(where, item.data, things);
        if (item.name.empty()) wrong(where, "name is missing");
        for (const char* key : {"layer", "x", "y"})
            if (!item.data.contains(key)) wrong(where, std::string(key) + " is missing");
        const item_definitions& kinds = all.kinds_of(item.def.empty() ? room : item.def);
        if (!kinds.knows(item.id)) {
            wrong(where, "id: there is no kind " + item.id);
            continue;
        }
        if (!built.emplace(item.name, &kinds.find(item.id)).second) wrong(where, "name: there is another of that name");
        if (const auto& [idx, layer] = item.default_parent; !idx.empty()) {
            const auto around = built.find(idx);
            if (around == built.end()) wrong(where, "default_parent: idx: no item " + idx + " before this one");
            else if (std::ranges::none_of(around->second->parts,
                                          [&](const json& part) {
                                              return part.value("name", "") == layer || part.value("layer", "") == layer;
                                          }))
                wrong(where, "default_parent: layer: " + idx + " has no part " + layer);
        }
        const json properties = item.data.value("properties", json::object());
        for (const char* key : {"at_table", "other_chair"})
            if (const std::string other = properties.value(key, ""); !other.empty() && !names.contains(other))
                wrong(where, std::string("properties: ") + key + ": no item " + other);
    }
}

}  // namespace

void check_rooms(contents& all) {
    const std::set<std::string> used = used_kinds(all), things = all_things(all);
    for (const std::string& room : engine::files::list(engine::files::folder::resources, "data/rooms"))
        look([&] { check_kinds(all, room, used, things); });
    for (const std::string& room : room_layout::rooms()) look([&] { check_layout(all, room, things); });
}

}  // namespace tables
