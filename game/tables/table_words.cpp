/*
 * Builds the map from words to checks that `table_shapes` asks about single values; a check
 * answers with a complaint, or with "" if the value is right. Most are made by one of two helpers:
 * `name_that` wraps a lookup in the game's own registers or files, and `name_in` looks for the
 * name in another data table. The lookups run when a value is checked, except that the heroes'
 * skins are gathered while the map is built. The room matters for one word alone, "behaviour".
 */
#include "game/tables/table_words.hpp"

#include <set>

#include "engine/display/effect.hpp"
#include "engine/files.hpp"
#include "engine/render/stored_picture.hpp"
#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/heroes/def_animation.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/item_parts.hpp"

using engine::json;
using namespace nlohmann::literals;

namespace {

std::set<std::string> skins_of_heroes() {
    // Gathered into a set once for each call of `table_words`; the check for "skin" then keeps its
    // own set. `at` throws if the skeleton has no skins or one of them has no name.
    std::set<std::string> all;
    for (const json& skin : engine::files::data("images/spine/animal_skeleton.json").at("skins"))
        all.insert(skin.at("name"));
    return all;
}

// "#" stands for a number or letter that the game fills in.
bool is_picture(std::string name) {
    const auto& pictures = engine::stored_pictures();
    const auto gap = name.find('#');
    if (gap == name.npos) return pictures.contains(name);
    // One sample is enough: "pot_#.png" passes if there is a "pot_1.png" or a "pot_a.png". One
    // letter replaces another, so `gap` still fits for the second try. Just the first "#" is
    // filled.
    return std::ranges::any_of(std::string("1a"),
                               [&](char c) { return pictures.contains(name.replace(gap, 1, 1, c)); });
}

bool is_folder(const std::string& name) {
    const auto& pictures = engine::stored_pictures();
    // In sorted names, those that begin with the folder's name follow directly at this point, so
    // looking at one is enough. The slash at the end is required, or "images/clo" would pass
    // because of "images/clothes/".
    const auto first = pictures.lower_bound(name);
    return name.ends_with('/') && first != pictures.end() && first->first.starts_with(name);
}

// How long until the next one, and the names of its keys.
bool is_note(const json& value) {
    // The size is tested before the first element is touched. A time without a key is no note:
    // [250, "c1"] fits, [250] doesn't.
    return value.is_array() && value.size() > 1 && value[0].is_number() &&
           std::all_of(value.begin() + 1, value.end(), [](const json& key) { return key.is_string(); });
}

bool is_pet_clip(const std::string& name) {
    // Just the clip of the one with number 1 is looked for; whether others have it too isn't
    // asked.
    return engine::files::exists(engine::files::folder::resources,
                                 "images/minis/spine/animations/mini_anim_1_" + name + ".json");
}

bool is_dress(const json& value) {
    const auto all = "/clothes/dresses"_json_pointer;
    const json& shop = engine::files::data("data/shop_items.json");
    // Dresses are counted from 1, so with 12 in the shop 1 to 12 fit and 0 doesn't. If the shop
    // has no such list, any whole number from 1 up passes.
    return value.is_number_integer() && value >= 1 && (!shop.contains(all) || value <= shop.at(all).size());
}

// An empty name stands for none.
auto name_that(auto exists, const char* complaint) {
    // `exists` may answer with whatever can be tested as true or false, so functions that find
    // something serve as well as plain questions. It isn't called for an empty name.
    return [=](const json& value) -> std::string {
        if (!value.is_string()) return value.dump() + " is no name";
        const std::string& name = value.get_ref<const std::string&>();
        return name.empty() || exists(name) ? "" : complaint + name;
    };
}

// "title/settings": of a group; or one of those at the top.
bool is_phrase(const std::string& name) {
    const auto slash = name.find('/');
    const json& texts = utils::language_table(1);
    if (slash == name.npos) return texts.contains(name);
    // The group stands behind the slash: "title/settings" is looked up as "title" in the group
    // "settings". Only language table 1 is asked, for names with and without a slash.
    const auto group = texts.find(name.substr(slash + 1));
    return group != texts.end() && group->contains(name.substr(0, slash));
}

// One of those that stand in a section of a table, by their keys or in a list. Without that section nothing can be said.
auto name_in(std::string file, std::string section = "") {
    return [=](const json& value) {
        // An empty section points to the whole table. The table is asked for at each check, not
        // when the words are made.
        const json::json_pointer place(section);
        const json& table = engine::files::data(file);
        // A number is looked up by its digits, so 3 finds the key "3".
        const std::string name = value.is_string() ? value.get<std::string>() : value.dump();
        if (name.empty() || !table.contains(place)) return std::string();
        const json& all = table.at(place);
        const auto is_it = [&name](const json& entry) { return entry.is_object() && entry.value("name", "") == name; };
        // `contains` is false for a list, so there the entries are compared by their "name".
        return all.contains(name) || (all.is_array() && std::ranges::any_of(all, is_it)) ? "" : file + " has no " + name;
    };
}

}  // namespace

table_shapes::words table_words(const std::string& room) {
    using engine::files::folder;
    // Some words are judged by something that belongs to them: the voice "cat" needs a sound
    // "cat_hello", the player "cat" a sound "cat_bg". "picture" must be among these, because
    // `table_shapes` asks it for picture files. A behaviour may come from the room or from
    // "common", and `room` is captured as a copy, since the checks outlive this call.
    return {
        {"dress",
         [](const json& value) {
             return is_dress(value) ? "" : value.dump() + " is no dress of data/shop_items.json";
         }},
        {"skin", name_that([skins = skins_of_heroes()](const std::string& name) { return skins.contains(name); },
                           "heroes have no skin ")},
        {"mode", name_that(def_animation::find, "heroes have no mode ")},
        {"sound", name_that(sounds::find, "there is no sound ")},
        {"voice", name_that([](const std::string& name) { return sounds::find(name + "_hello"); },
                            "nobody speaks with the voice ")},
        {"player", name_that([](const std::string& name) { return sounds::find(name + "_bg"); }, "nobody plays ")},
        {"picture", name_that(is_picture, "there is no picture ")},
        {"effects", name_in("data/particles.json")},
        {"family_name", name_in("data/minis_families.json")},
        {"pet", name_in("data/minis.json", "/minis")},
        {"drawing_name", name_in("data/parts.json")},
        {"filter", name_that(engine::find_effect, "there is no filter ")},
        {"folder", name_that(is_folder, "there are no pictures in ")},
        {"scenery_name", name_in("data/aquarium.json", "/scenery")},
        {"christmas_scenery_name", name_in("data/aquarium.json", "/scenery_christmas")},
        {"gift", name_in("data/minis_world.json", "/gift_sets")},
        {"song", name_in("data/minigames/musicroom/piano.json", "/songs")},
        {"phrase", name_that(is_phrase, "data/texts has no ")},
        {"popup_name", name_in("data/popups.json", "/kinds")},
        {"popup_button_name", name_in("data/popups.json", "/buttons")},
        {"face_name", name_in("data/fonts.json", "/faces")},
        {"font", name_in("data/fonts.json", "/fonts")},
        {"note",
         [](const json& value) {
             return is_note(value) ? "" : value.dump() + " is no note: [ms, \"w1\" …]";
         }},
        {"pet_clip", name_that(is_pet_clip, "pets have no clip ")},
        {"file", name_that([](const std::string& name) { return engine::files::exists(folder::resources, name); },
                           "there is no file ")},
        {"pack", name_that([](const std::string& name) { return tavrin_settings.item_packs.contains(name); },
                           "data/settings.json has no pack ")},
        {"scene", name_that(engine::scenes::defined, "there is no scene ")},
        {"maker", name_that([](const std::string& name) { return part_makers().contains(name); }, "nobody makes ")},
        {"behaviour",
         name_that(
             [room](const std::string& name) { return find_installer(room, name) || find_installer("common", name); },
             "there is no behaviour ")},
    };
}
