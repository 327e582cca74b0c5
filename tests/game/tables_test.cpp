// What authors of rooms must be told: what their tables name exists. Each message gives the file, the item and the key.
#include <set>

#include <gmock/gmock.h>

#include "engine/files.hpp"
#include "game/collections/load.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils.hpp"
#include "game/heroes/def_animation.hpp"
#include "game/heroes/def_heroes.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/item_parts.hpp"
#include "game/rooms/room_layout.hpp"
#include "tests/game/playing.hpp"

namespace {

namespace fs = std::filesystem;
using engine::json;
const json& table(const std::string& name) { return engine::files::data(name); }

const std::set<std::string> layers = {"back4",  "back3",  "back2", "back1",  "back0",   "middle2", "middle1", "middle0",
                                      "stains", "floor",  "front2", "front1", "effects", "front0",  "front"};

class tables : public playing {
protected:
    tables() {
        collections::load();
        for (const json& skin : table("images/spine/animal_skeleton.json").at("skins")) skins_.insert(skin.at("name"));
    }

    // Where the author finds what is wrong.
    struct place {
        std::string room, file, item;
    };
    static void wrong(const place& at, const std::string& key, const std::string& why) {
        ADD_FAILURE() << "data/rooms/" << at.room << "/" << at.file << ": " << at.item << ": " << key << ": " << why;
    }

    void check_properties(const place& at, const json& record) {
        for (const auto& [key, value] : record.items()) {
            for (const json& name : value.is_array() ? value : json::array({value}))
                if (name.is_string()) check_name(at, "properties: " + key, key, name);
        }
    }

    void check_name(const place& at, const std::string& where, const std::string& key, const std::string& name) const {
        const auto has = [&](const char* end) { return key.ends_with(end); };
        if (has("_sound") || has("_sounds")) {
            if (!name.empty() && !sounds::find(name)) wrong(at, where, "no sound " + name);
        } else if (key == "animation_mode" || has("hold_animation")) {
            if (!def_animation::find(name)) wrong(at, where, "heroes have no mode " + name);
        } else if (key.find("hold_skin_name") != key.npos) {
            if (!skins_.contains(name)) wrong(at, where, "heroes have no skin " + name);
        } else if (name.ends_with(".png")) {
            if (!table("pictures.json").at("pictures").contains(name)) wrong(at, where, "no picture " + name);
        }
    }

    static bool knows_behaviour(const std::string& room, const std::string& name) {
        return find_installer(room, name) || find_installer("common", name);
    }

    void check_kind(const place& at, const json& kinds, const json& own) {
        const json kind = whole(kinds, at.item, own);
        for (const std::string name : kind.value("add_functions", json::array()))
            if (!knows_behaviour(at.room, name)) wrong(at, "add_functions", "no behaviour " + name);
        check_properties(at, own.value("properties", json::object()));
        const std::string plain = kind.value("drawing", "rooms/" + at.room + "/" + at.item);
        const std::string drawing = kind.contains("skin") ? plain + "_" + kind["skin"].get<std::string>() : plain;
        const bool is_drawn = table("data/parts.json").contains(drawing);
        for (const json& part : own.value("parts", json::array())) check_part(at, part, is_drawn ? drawing : "");
    }

    void check_part(const place& at, const json& part, const std::string& drawing) {
        const std::string name = part.value("name", "");
        const std::string where = "parts: " + name + ": ";
        const auto brings = [&](const char* key) { return part.contains(key); };
        const bool is_own = brings("image") || brings("shape") || brings("id") || brings("ui_button") ||
                            brings("object_id") || brings("width");
        if (!drawing.empty() && !is_own) {
            const json& drawn = table("data/parts.json").at(drawing);
            if (std::ranges::none_of(drawn, [&](const json& one) { return one.at("name") == name; }))
                wrong(at, "parts", "the drawing has no part " + name);
        }
        if (brings("id") && !item_definitions::of(at.room).knows(part["id"].get<std::string>()))
            wrong(at, where + "id", "no kind " + part["id"].get<std::string>());
        if (brings("object_id") && !part_makers().contains(part["object_id"].get<std::string>()))
            wrong(at, where + "object_id", "nobody makes " + part["object_id"].get<std::string>());
        if (brings("image")) check_name(at, where + "image", "image", part["image"]);
        if (brings("sprite_data") && !engine::files::exists(engine::files::folder::resources, part["sprite_data"].get<std::string>()))
            wrong(at, where + "sprite_data", "no file " + part["sprite_data"].get<std::string>());
    }

    // The entry, or one of its variants, with what it takes from others.
    static json whole(const json& kinds, const std::string& id, const json& own) {
        json result = json::object();
        const json& entry = kinds.at(id);
        if (entry.contains("like")) result = whole(kinds, entry["like"], kinds.at(entry["like"].get<std::string>()));
        result.merge_patch(entry);
        result.merge_patch(own);
        return result;
    }

private:
    std::set<std::string> skins_;
};

// His purchase window is empty otherwise.
TEST_F(tables, give_every_hero_on_sale_a_name_and_a_portrait) {
    for (std::size_t i = 0; i < def_heroes::list().size(); ++i) {
        const std::string& name = def_heroes::list()[i].start.name;
        if (def_heroes::list()[i].start.price <= 0) continue;
        EXPECT_TRUE(utils::language_table(1).at("characters").contains(std::to_string(i + 1))) << name;
        EXPECT_TRUE(fs::exists(paths::sources + "/art/images/ui/popups/popup_" + name + ".svg")) << name;
    }
}

TEST_F(tables, of_items_name_what_exists) {
    for (const std::string& room : engine::files::list(engine::files::folder::resources, "data/rooms")) {
        const std::string file = "data/rooms/" + room + "/items.json";
        if (!engine::files::exists(engine::files::folder::resources, file)) continue;
        errors.clear();
        item_definitions::of(room);
        EXPECT_THAT(errors, testing::IsEmpty());
        if (!errors.empty()) continue;
        const json& kinds = table(file);
        for (const auto& [id, kind] : kinds.items()) {
            const place at{room, "items.json", id};
            try {
                check_kind(at, kinds, kind);
                for (const json& variant : kind.value("variants", json::array())) check_kind(at, kinds, variant);
            } catch (const json::exception& mistake) {
                wrong(at, "somewhere in it", mistake.what());
            }
        }
    }
}

TEST_F(tables, of_layouts_name_what_exists) {
    for (const std::string& room : room_layout::rooms()) {
        for (std::string_view folder : lodgers(room))
            EXPECT_TRUE(fs::is_directory(fs::path(paths::sources) / "game" / folder) && !installers(folder).empty()) << folder;
        const json& layout = table("data/rooms/" + room + "/layout.json");
        std::map<std::string, const item_definition*> built;
        std::set<std::string> all;
        for (const json& item : layout.at("room_items_def")) all.insert(item.at("name").get<std::string>());
        for (const json& item : layout.at("room_items_def")) {
            const place at{room, "layout.json", item.at("name")};
            const std::string table = item.value("def", room), kind = item.at("id");
            if (!layers.contains(item.at("layer"))) wrong(at, "layer", "rooms have no layer " + item["layer"].get<std::string>());
            const item_definitions& kinds = item_definitions::of(table);
            if (!kinds.knows(kind)) {
                wrong(at, "id", "no kind " + kind);
                continue;
            }
            if (built.contains(at.item)) wrong(at, "name", "there is another of that name");
            built[at.item] = &kinds.find(kind);
            if (auto holder = item.find("default_parent"); holder != item.end()) {
                const std::string idx = holder->at("idx"), layer = holder->at("layer");
                if (!built.contains(idx)) wrong(at, "default_parent: idx", "no item " + idx + " before this one");
                else if (std::ranges::none_of(built[idx]->parts, [&](const json& part) { return part["name"] == layer; }))
                    wrong(at, "default_parent: layer", idx + " has no part " + layer);
            }
            const json properties = item.value("properties", json::object());
            check_properties(at, properties);
            for (const char* key : {"at_table", "other_chair"})
                if (const std::string other = properties.value(key, ""); !other.empty() && !all.contains(other))
                    wrong(at, std::string("properties: ") + key, "no item " + other);
        }
    }
}

}  // namespace
