#include "game/devtools/tables/tables.hpp"

#include <algorithm>
#include <array>
#include <set>

#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/replaced_data.hpp"
#include "game/devtools/tables/table_words.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/heroes/def_animation.hpp"
#include "game/rooms/room_layout.hpp"

namespace tables {

namespace {

using engine::json;
const json& table(const std::string& name) { return engine::files::data(name); }

void wrong(const std::string& where, const std::string& why) { engine::report_error(where + why); }

bool has_picture(const std::string& name) { return table("pictures.json").at("pictures").contains(name); }

void mend(const std::string& file, const table_shapes& shapes, const std::string& kind) {
    json content = table(file);
    shapes.mend(content, table("data/tables.json").at("files").at(kind).get<std::string>(), file + ": ");
    engine::files::replace_data(file, std::move(content));
}

// ---- heroes and clothes ----

// What is sold by its number must be drawn under that number.
void check_clothes(const std::string& file) {
    const json& clothes = table(file).at("clothes");
    for (const auto& [list, drawn] : {std::pair{"dresses", "dress_"}, {"hats", "hat_"}, {"glasses", "glasses_"}})
        for (std::size_t number = 1; number <= clothes.at(list).size(); ++number)
            if (const std::string name = drawn + std::to_string(number);
                !has_picture("images/clothes/" + name + ".png"))
                wrong(file + ": clothes: ", "art/heroes/skins.json has no " + name);
}

// The window that sells a hero is empty otherwise.
void check_heroes(const std::string& file) {
    const json& names = utils::language_table(1).at("characters");
    int number = 0;
    for (const json& hero : table(file)) {
        const std::string name = hero.value("name", ""), where = file + ": " + name + ": ";
        ++number;
        if (hero.value("price", 0) <= 0) continue;
        if (!names.contains(std::to_string(number)))
            wrong(where, "data/texts/heroes.json has no name for number " + std::to_string(number));
        if (!has_picture("images/ui/popups/popup_" + name + ".png"))
            wrong(where, "there is no portrait art/images/ui/popups/popup_" + name + ".svg");
    }
}

// ---- rooms ----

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
void check_parts(const std::string& where, const std::string& drawing, const json& parts, const std::string& room) {
    const json& drawings = table("data/parts.json");
    const json drawn = drawings.value(drawing, json());
    for (const json& part : parts) {
        const std::string name = part.value("name", ""), id = part.value("id", "");
        if (!id.empty() && !item_definitions::of(part.value("def", room)).knows(id))
            wrong(where, "parts: " + name + ": id: no kind " + id);
        const bool is_own = std::ranges::any_of(std::array{"image", "shape", "id", "ui_button", "object_id", "width"},
                                                [&](const char* key) { return part.contains(key); });
        if (!is_own && !drawn.is_null() &&
            std::ranges::none_of(drawn, [&](const json& one) { return one.at("name") == name; }))
            wrong(where, "parts: the drawing has no part " + name);
    }
}

void check_kinds(const std::string& room) {
    const std::string file = "data/rooms/" + room + "/items.json";
    if (!engine::files::exists(engine::files::folder::resources, file)) return;
    item_definitions::of(room);  // reports what is wrong with an entry as a whole
    const json& kinds = table(file);
    for (const auto& [id, kind] : kinds.items()) {
        std::vector<json> looks = kind.value("variants", std::vector<json>());
        looks.insert(looks.begin(), kind);
        for (const json& look : looks) {
            const json all = whole(kinds, id, look);
            const std::string skin = all.value("skin", ""), drawing = all.value("drawing", "rooms/" + room + "/" + id);
            check_parts(file + ": " + id + ": ", skin.empty() ? drawing : drawing + "_" + skin,
                        look.value("parts", json::array()), room);
        }
    }
}

// Who stands in whom, before whom, and at which table.
void check_layout(const std::string& room) {
    const std::string file = "data/rooms/" + room + "/layout.json";
    const json placements = table(file).value("room_items_def", json::array());
    std::set<std::string> all;
    for (const json& item : placements) all.insert(item.value("name", ""));
    std::map<std::string, const item_definition*> built;
    for (const json& item : placements) {
        const std::string name = item.value("name", ""), kind = item.value("id", ""), where = file + ": " + name + ": ";
        const item_definitions& kinds = item_definitions::of(item.value("def", room));
        if (!kinds.knows(kind)) {
            wrong(where, "id: there is no kind " + kind);
            continue;
        }
        if (!built.emplace(name, &kinds.find(kind)).second) wrong(where, "name: there is another of that name");
        if (const json holder = item.value("default_parent", json()); holder.is_object()) {
            const std::string idx = holder.value("idx", ""), layer = holder.value("layer", "");
            const auto around = built.find(idx);
            if (around == built.end()) wrong(where, "default_parent: idx: no item " + idx + " before this one");
            else if (std::ranges::none_of(around->second->parts,
                                          [&](const json& part) { return part.value("name", "") == layer; }))
                wrong(where, "default_parent: layer: " + idx + " has no part " + layer);
        }
        const json properties = item.value("properties", json::object());
        for (const char* key : {"at_table", "other_chair"})
            if (const std::string other = properties.value(key, ""); !other.empty() && !all.contains(other))
                wrong(where, std::string("properties: ") + key + ": no item " + other);
    }
}

// What a table lacks altogether ends the look at it alone.
void each(const std::vector<std::string>& names, auto look) {
    for (const std::string& name : names) {
        try {
            look(name);
        } catch (const json::exception& mistake) {
            const std::string what = mistake.what();
            wrong(name + ": ", what.substr(what.find("] ") + 2));  // without its number
        }
    }
}

}  // namespace

void check() {
    using namespace engine::files;
    std::string room;
    const table_shapes shapes(table("data/tables.json"), table_words(room));
    each({"data/shop_items.json", "data/shop_item_links.json", "data/heroes/heroes.json", "data/music.json",
          "data/fonts.json", "data/interface.json", "data/kept_files.json"},
         [&](const std::string& file) { mend(file, shapes, file); });
    each({"data/shop_items.json"}, check_clothes);
    each({"data/heroes/heroes.json"}, check_heroes);
    each({"data/heroes/modes.json"}, [](const std::string& file) {
        for (const std::string& clip : def_animation::missing_clips())
            wrong(file + ": ", "art/motion has no clip " + clip);
    });

    const std::vector<std::string> rooms = list(folder::resources, "data/rooms");
    each(rooms, [&](const std::string& name) {
        room = name;
        for (const char* kind : {"items.json", "layout.json"})
            if (const std::string file = "data/rooms/" + room + "/" + kind; exists(folder::resources, file))
                mend(file, shapes, kind);
    });
    each(rooms, check_kinds);
    each(room_layout::rooms(), check_layout);
}

}  // namespace tables
