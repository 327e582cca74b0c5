/*
 * Makes the checks behind the words that describe a table's values. Each word leads to a function
 * that takes one JSON value and answers with an empty text when it fits, or with a complaint when
 * it doesn't. Plain yes-or-no tests are wrapped by value_that for values in general, and by
 * name_that for names that must exist somewhere. The skins are gathered once, when the words are
 * made; pictures, dresses and effects are looked up anew at each check.
 */
#include "game/devtools/tables/table_words.hpp"

#include <set>

#include "engine/files.hpp"
#include "engine/render/stored_picture.hpp"
#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/heroes/def_animation.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/item_parts.hpp"

using engine::json;

namespace {

using names = std::set<std::string, std::less<>>;

const names layers = {"back4",  "back3", "back2",  "back1",  "back0",   "middle2", "middle1", "middle0",
                      "stains", "floor", "front2", "front1", "effects", "front0",  "front"};

names skins_of_heroes() {
    names all;
    for (const json& skin : engine::files::data("images/spine/animal_skeleton.json").at("skins"))
        all.insert(skin.at("name"));
    return all;
}

// "#" stands for a number or letter that the game fills in.
bool is_picture(std::string name) {
    const auto& pictures = engine::stored_pictures();
    const auto gap = name.find('#');
    if (gap == name.npos) return pictures.contains(name);
    // The first "#" becomes "1", then "a", and one hit is enough: "hat_#.png" fits if "hat_1.png"
    // or "hat_a.png" is stored. The name is the function's own copy and is changed in place, so
    // the second letter overwrites the first at the same spot.
    return std::ranges::any_of(std::string("1a"),
                               [&](char c) { return pictures.contains(name.replace(gap, 1, 1, c)); });
}

bool is_place(const json& value) {
    return value.is_array() && value.size() == 2 && value[0].is_number() && value[1].is_number();
}

// Dresses count from 1: with 12 in the shop, 1 and 12 fit while 0 and 13 don't.
bool is_dress(const json& value) {
    const std::size_t dresses = engine::files::data("data/shop_items.json").at("clothes").at("dresses").size();
    return value.is_number_integer() && value >= 1 && value <= dresses;
}

// Three parts or four will do; 0 and 255 themselves belong to the range.
bool is_colour(const json& value) {
    return value.is_array() && (value.size() == 3 || value.size() == 4) &&
           std::ranges::all_of(value, [](const json& part) { return part.is_number() && part >= 0 && part <= 255; });
}

// The complaint is kept as a bare pointer, so it has to be a literal that outlives the check. It
// follows the value: 5 with " is no text" gives "5 is no text".
auto value_that(auto is_right, const char* complaint) {
    return [=](const json& value) { return is_right(value) ? "" : value.dump() + complaint; };
}

// An empty name stands for none.
auto name_that(auto exists, const char* complaint) {
    return [=](const json& value) -> std::string {
        // This has to come first, because get_ref throws for a value that isn't a string.
        if (!value.is_string()) return value.dump() + " is no name";
        const std::string& name = value.get_ref<const std::string&>();
        return name.empty() || exists(name) ? "" : complaint + name;
    };
}

// The set is moved into the check and lives as long as it does.
auto name_among(names known, const char* complaint) {
    return name_that([known = std::move(known)](const std::string& name) { return known.contains(name); }, complaint);
}

}  // namespace

// The "behaviour" check holds a reference to `room`, not a copy. The caller's string must outlive
// the words, and changing it later changes which room is searched before "common". Voices and
// players are known by a sound with an ending: "cat" is a voice if "cat_hello" exists, and a
// player if "cat_bg" does.
table_shapes::words table_words(const std::string& room) {
    using engine::files::folder;
    return {
        {"any", [](const json&) { return ""; }},
        {"yes/no", value_that([](const json& value) { return value.is_boolean(); }, " is neither true nor false")},
        {"number", value_that([](const json& value) { return value.is_number(); }, " is no number")},
        {"text", value_that([](const json& value) { return value.is_string(); }, " is no text")},
        {"place", value_that(is_place, " is no pair of numbers")},
        {"colour", value_that(is_colour, " is no colour: [red, green, blue], each from 0 to 255")},
        {"nothing", value_that([](const json& value) { return value.is_null(); }, " is not null")},
        {"dress", value_that(is_dress, " is no dress of data/shop_items.json")},
        {"layer", name_among(layers, "rooms have no layer ")},
        {"skin", name_among(skins_of_heroes(), "heroes have no skin ")},
        {"mode", name_that(def_animation::find, "heroes have no mode ")},
        {"sound", name_that(sounds::find, "there is no sound ")},
        {"voice", name_that([](const std::string& name) { return sounds::find(name + "_hello"); },
                            "nobody speaks with the voice ")},
        {"player", name_that([](const std::string& name) { return sounds::find(name + "_bg"); }, "nobody plays ")},
        {"picture", name_that(is_picture, "there is no picture ")},
        {"effects",
         name_that([](const std::string& name) { return engine::files::data("data/particles.json").contains(name); },
                   "data/particles.json has no ")},
        {"file", name_that([](const std::string& name) { return engine::files::exists(folder::resources, name); },
                           "there is no file ")},
        {"pack", name_that([](const std::string& name) { return tavrin_settings.item_packs.contains(name); },
                           "data/settings.json has no pack ")},
        {"font", name_that(
                     [](const std::string& name) {
                         return engine::files::data("data/fonts.json").value("faces", json::object()).contains(name);
                     },
                     "there is no face ")},
        {"scene", name_that(engine::scenes::defined, "there is no scene ")},
        {"button_group", name_among({"bottom_buttons", "menu_buttons"}, "the display has no group ")},
        {"maker", name_that([](const std::string& name) { return part_makers().contains(name); }, "nobody makes ")},
        {"behaviour",
         name_that(
             [&room](const std::string& name) { return find_installer(room, name) || find_installer("common", name); },
             "there is no behaviour ")},
    };
}
