/*
 * Checks the game's tables in two passes. First the tables listed in data/tables.json are compared
 * with their described shapes, and those with mistakes are replaced by their mended form. Then
 * come checks that need several tables at once, such as whether a layout's kinds, a kind's drawing
 * or a shop link exist. They share one `contents`, which keeps the mended tables and the kinds
 * built from them, so mending has to come before a room's kinds are first asked for. Mistakes are
 * reported and the checks go on.
 */
#include "game/devtools/tables/tables.hpp"

#include <algorithm>
#include <array>
#include <functional>
#include <set>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/render/stored_picture.hpp"
#include "engine/replaced_data.hpp"
#include "game/devtools/tables/table_words.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/heroes/def_animation.hpp"
#include "game/minigames/mathematics/equations.hpp"
#include "game/rooms/room_layout.hpp"

namespace tables {

namespace {

using engine::json;

// The tables as the game reads them, and what they make of the rooms' kinds. All that is only needed to look at them.
struct contents {
    std::map<std::string, json> tables;
    std::map<std::string, item_definitions> kinds;

    // Reads a table on first request and keeps it. The references stay valid while other tables
    // are added, since a std::map doesn't move its entries; check_kinds relies on that when it
    // holds one room's table and asks for the kinds of another.
    const json& of(const std::string& file) {
        const auto found = tables.find(file);
        return found != tables.end() ? found->second : tables[file] = engine::files::peek_data(file);
    }
    // Built once for a room and then kept, so a later change to the room's items table would not
    // show here.
    const item_definitions& kinds_of(const std::string& room) {
        const auto found = kinds.find(room);
        if (found != kinds.end()) return found->second;
        return kinds.emplace(room, item_definitions(room, of("data/rooms/" + room + "/items.json"))).first->second;
    }
};

void wrong(const std::string& where, const std::string& why) { engine::report_error(where + why); }

bool has_picture(const std::string& name) { return engine::stored_pictures().contains(name); }

// The table is a reference into `all`, so later checks see the mended form and not what the file
// says. The game's data is replaced only if there was a mistake.
void mend(contents& all, const std::string& file, const table_shapes& shapes, const std::string& shape) {
    json& table = all.tables[file] = engine::files::peek_data(file);
    const std::vector<std::string> mistakes = shapes.mend(table, shape, file);
    std::ranges::for_each(mistakes, engine::report_error);
    if (!mistakes.empty()) engine::files::replace_data(file, table);
}

// Their record knows what they are; the game then goes without those that are wrong.
void check_settings() {
    const std::string file = "data/settings.json";
    const json editions = engine::files::peek_data(file);
    if (!editions.contains("all")) wrong(file + ": ", "all is missing");
    for (const auto& [edition, row] : editions.items()) {
        // Fresh settings for each edition, so that nothing carries over from the one before.
        build_settings settings;
        // What take leaves over is what it could not use: either the field exists and the value
        // doesn't suit it, or there is no such field.
        const json left = record::take(settings, row);
        for (const auto& [name, value] : left.items())
            wrong(file + ": " + edition + ": " + name + ": ",
                  record::has_field(settings, name) ? "it can't be " + value.dump() : "nobody reads it");
    }
}

// ---- heroes and clothes ----

// What is sold by its number must be drawn under that number.
void check_clothes(contents& all) {
    const std::string file = "data/shop_items.json";
    const json clothes = all.of(file).value("clothes", json::object());
    for (const auto& [list, drawn] : {std::pair{"dresses", "dress_"}, {"hats", "hat_"}, {"glasses", "glasses_"}})
        for (std::size_t number = 1; number <= clothes.value(list, json::array()).size(); ++number)
            if (const std::string name = drawn + std::to_string(number);
                !has_picture("images/clothes/" + name + ".png"))
                wrong(file + ": clothes: ", "art/heroes/skins.json has no " + name);
}

// The window that sells a hero is empty otherwise.
void check_heroes(contents& all) {
    const std::string file = "data/heroes/heroes.json";
    const json& names = utils::language_table(1).at("characters");
    int number = 0;
    for (const json& hero : all.of(file)) {
        const std::string name = hero.value("name", ""), where = file + ": " + name + ": ";
        // Counted before heroes without a price are skipped, because the number is the place in
        // the table. The third hero is looked up as "3" even if the second is not for sale.
        ++number;
        if (hero.value("price", 0) <= 0) continue;
        if (!names.contains(std::to_string(number)))
            wrong(where, "data/texts/heroes.json has no name for number " + std::to_string(number));
        if (!has_picture("images/ui/popups/popup_" + name + ".png"))
            wrong(where, "there is no portrait art/images/ui/popups/popup_" + name + ".svg");
    }
}

// ---- potions ----

// Shelves and notebook name potions by their numbers. One that has no show over the pot, or no button in the notebook,
// can't be made: it is switched off.
void check_potions(contents& all) {
    const std::string file = "data/potions.json", buttons = "images/minigames/chemistry/notebook/potion_button/";
    const std::string cooking = "data/minigames/chemistry/cooking_shows.json";
    // A copy to work on; it is compared with the table at the end, and the game's data is replaced
    // only if something changed.
    json lab = all.of(file);
    json& potions = lab.at("potion_def_numbers");
    // Switches a potion off in the copy and says why. One potion may be reported for several
    // things that it lacks.
    const auto lacks = [&](json& potion, const std::string& what) {
        wrong(file + ": " + potion.value("potion_name", "") + ": ", what);
        potion["disabled"] = true;
    };
    for (const char* list : {"potion_order", "recipes"}) {
        json known = json::array();
        // The list is emptied and filled again with the entries that hold. An entry is either the
        // number itself or an object with "potion"; one without that key counts as 0 and is
        // dropped, as is a number beyond the last potion.
        for (const json& entry : std::exchange(lab.at(list), json())) {
            const auto number = entry.is_object() ? entry.value("potion", 0u) : entry.get<unsigned>();
            if (number >= 1 && number <= potions.size()) known.push_back(entry);
            else wrong(file + ": " + list + ": ", "there is no potion " + std::to_string(number));
        }
        lab.at(list) = std::move(known);
    }
    for (const json& recipe : lab.at("recipes")) {
        // Numbers start at 1 and places at 0, so potion 3 is at place 2. The loop above has
        // dropped the numbers that would miss the list.
        json& potion = potions.at(recipe.at("potion").get<std::size_t>() - 1);
        // Passes over potions that the table switches off, and those that an earlier recipe has
        // already switched off, which would be reported twice.
        if (potion.value("disabled", false)) continue;
        // The name without its ending: "red.png" gives "red". Without a dot the whole name stays.
        const std::string picture = potion.value("name", ""), name = picture.substr(0, picture.rfind('.'));
        if (!all.of(cooking).at("shows").contains(name)) lacks(potion, cooking + " has no show " + name);
        for (const char* look : {"_button", "_button_lighter"})
            if (!has_picture(buttons + name + look + ".png"))
                lacks(potion, "there is no drawing art/" + buttons + name + look + ".svg");
    }
    if (lab != all.of(file)) engine::files::replace_data(file, lab);
}

// ---- small games ----

// The game would have fewer sums or cards than it should.
void check_sums() {
    using namespace mathematics;
    const auto chance = engine::random_source();  // which goes on as if nobody had looked
    for (int number = 0; const level& at : definitions::get().levels) {
        const std::string where = "data/minigames/classroom/math.json: levels: " + std::to_string(++number) + ": ";
        // find_gap answers with the key that leaves too few numbers, or with an empty text if the
        // level has enough for this operation.
        for (const operation& of : definitions::get().operations)
            if (const std::string key = find_gap(of, at); !key.empty())
                wrong(where + key, ": too few different numbers for " + of.name + " up to " + std::to_string(at.max));
    }
    engine::random_source() = chance;
}

// ---- rooms ----

// The entry, or one of its variants, with what it takes from others.
json whole(const json& kinds, const std::string& id, const json& own, int links = 9) {
    // Builds from the far end of the "like" chain: the pattern first, then the entry over it, then
    // `own` over both. If a is like b, b has the drawing "d" and a the skin "x", the result has
    // both, and a variant with the skin "y" replaces "x". Objects are merged key by key, arrays
    // are replaced as a whole, and null removes a key.
    const json entry = kinds.value(id, json::object());
    const std::string pattern = entry.value("like", "");
    // The count of links ends a chain that leads back to itself. With 9, an entry takes from at
    // most nine others.
    json result = pattern.empty() || links == 0 ? json::object() : whole(kinds, pattern, json::object(), links - 1);
    result.merge_patch(entry);
    result.merge_patch(own);
    return result;
}

// What a table says about a part is for one that the drawing has, unless it brings something of its own.
void check_parts(contents& all, const std::string& where, const std::string& drawing, const json& parts,
                 const std::string& room) {
    // Null if the drawing isn't listed; the names of parts are then not compared with it.
    const json drawn = engine::files::data("data/parts.json").value(drawing, json());
    for (const json& part : parts) {
        const std::string name = part.value("name", ""), id = part.value("id", "");
        // A part may take its kind from another room, named in "def"; otherwise the room being
        // checked is meant.
        if (!id.empty() && !all.kinds_of(part.value("def", room)).knows(id))
            wrong(where, "parts: " + name + ": id: no kind " + id);
        const bool is_own = std::ranges::any_of(std::array{"image", "shape", "id", "ui_button", "object_id", "width"},
                                                [&](const char* key) { return part.contains(key); });
        if (!is_own && !drawn.is_null() &&
            std::ranges::none_of(drawn, [&](const json& one) { return one.at("name") == name; }))
            wrong(where, "parts: the drawing has no part " + name);
    }
}

// Kinds that stand in a room, in another thing, or behind another kind.
std::set<std::string> used_kinds(contents& all) {
    // One set for the whole game, without rooms: an id used in one room counts as used in another
    // that has a kind of the same name.
    std::set<std::string> ids;
    // A std::function, because the lambda has to call itself by name. It goes down through objects
    // and arrays, so an "id" or "like" is found at whatever depth it lies.
    const std::function<void(const json&)> look = [&](const json& value) {
        for (const char* key : {"id", "like"})
            if (value.is_object() && value.contains(key) && value[key].is_string()) ids.insert(value[key]);
        if (value.is_structured()) std::ranges::for_each(value, look);
    };
    for (const auto& [file, table] : all.tables)
        if (file.starts_with("data/rooms/")) look(table);
    return ids;
}

void check_kinds(contents& all, const std::string& room, const std::set<std::string>& used) {
    const std::string file = "data/rooms/" + room + "/items.json";
    if (!engine::files::exists(engine::files::folder::resources, file)) return;
    all.kinds_of(room);  // reports what is wrong with an entry as a whole
    const json& kinds = all.of(file);
    const json& drawings = engine::files::data("data/parts.json");
    for (const auto& [id, kind] : kinds.items()) {
        // A kind counts as needed if something names it, if it has a drawing under its own room
        // and id, or if it names a drawing.
        if (!used.contains(id) && !drawings.contains("rooms/" + room + "/" + id) && !kind.contains("drawing"))
            wrong(file + ": " + id + ": ", "nothing is of this kind");
        std::vector<json> looks = kind.value("variants", std::vector<json>());
        // The kind itself is checked like a variant, ahead of the real ones.
        looks.insert(looks.begin(), kind);
        for (const json& look : looks) {
            // The drawing and skin may be inherited, so they come from the complete entry, while
            // the parts come from `look` alone: inherited parts are checked with the kind that
            // states them. The kind "chair" in "kitchen" with the skin "red" is compared with
            // "rooms/kitchen/chair_red".
            const json complete = whole(kinds, id, look);
            const std::string skin = complete.value("skin", "");
            const std::string drawing = complete.value("drawing", "rooms/" + room + "/" + id);
            check_parts(all, file + ": " + id + ": ", skin.empty() ? drawing : drawing + "_" + skin,
                        look.value("parts", json::array()), room);
        }
    }
}

// The buttons that change a thing's look offer what the shop has for it.
void check_links(contents& all, const std::string& room, const std::set<std::string>& things) {
    // A room without links gives an empty object, and nothing is checked.
    const json links = all.of("data/shop_item_links.json").value(room, json::object());
    const json& shop = all.of("data/shop_items.json");
    for (const auto& [thing, link] : links.items()) {
        const std::string where = "data/shop_item_links.json: " + room + ": " + thing + ": ";
        const std::string section = link.value("def", ""), looks = link.value("item_id", "");
        if (!things.contains(thing)) wrong(where, "the room has no such item");
        for (const std::string follower : link.value("linked", json::array()))
            if (!things.contains(follower) && !all.kinds_of(room).knows(follower))  // some are part of another
                wrong(where, "linked: the room has no item " + follower);
        // "def" names a section of the shop's table and "item_id" an entry in it. If the section
        // is missing, an empty object takes its place and the entry is reported.
        if (!shop.value(section, json::object()).contains(looks))
            wrong(where, "data/shop_items.json has no looks \"" + looks + "\" in \"" + section + "\"");
    }
}

// Who stands in whom, before whom, and at which table.
void check_layout(contents& all, const std::string& room) {
    const std::string file = "data/rooms/" + room + "/layout.json";
    const json placements = all.of(file).value("room_items_def", json::array());
    std::set<std::string> names;
    // Gathered before the main loop, because a link, a table or another chair may name an item
    // that comes later in the list.
    for (const json& item : placements) names.insert(item.value("name", ""));
    check_links(all, room, names);
    // Grows along with the loop below, so a "default_parent" is found only if it stands earlier in
    // the list. The pointers lead into the kinds kept in `all`.
    std::map<std::string, const item_definition*> built;
    for (const json& item : placements) {
        const std::string name = item.value("name", ""), kind = item.value("id", ""), where = file + ": " + name + ": ";
        const item_definitions& kinds = all.kinds_of(item.value("def", room));
        if (!kinds.knows(kind)) {
            wrong(where, "id: there is no kind " + kind);
            // An item of unknown kind doesn't get into `built`, so things that name it as their
            // parent are reported as well.
            continue;
        }
        // The first item of a name stays in the map; later ones with that name are reported, and
        // parents are looked up in the first.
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
            if (const std::string other = properties.value(key, ""); !other.empty() && !names.contains(other))
                wrong(where, std::string("properties: ") + key + ": no item " + other);
    }
}

}  // namespace

void check() {
    using namespace engine::files;
    contents all;
    // The words made below hold a reference to this string, so it is declared ahead of them and
    // has to keep its place. It is empty while the general tables are mended.
    std::string room;
    const json described = peek_data("data/tables.json");
    const table_shapes shapes(described, table_words(room));
    for (const auto& [file, shape] : described.at("files").items()) mend(all, file, shapes, shape);
    check_settings();
    check_clothes(all);
    check_heroes(all);
    check_potions(all);
    for (const std::string& name : def_animation::unknown_names()) wrong("data/heroes/modes.json: modes: ", name);
    engine::guarded("looking at the levels of sums", check_sums);

    const std::vector<std::string> rooms = list(folder::resources, "data/rooms");
    for (const std::string& name : rooms) {
        // Assigned, not merely passed on, so that the "behaviour" check looks in this room while
        // its tables are mended.
        room = name;
        // Each key is the name of a file in the room's folder, and a room may lack some of them.
        for (const auto& [kind, shape] : described.at("rooms").items())
            if (const std::string file = "data/rooms/" + room + "/" + kind; exists(folder::resources, file))
                mend(all, file, shapes, shape);
    }
    // Waits until the tables of the listed rooms are in `all`, because a kind may be used by a
    // room that comes later.
    const std::set<std::string> used = used_kinds(all);
    for (const std::string& name : rooms) check_kinds(all, name, used);
    for (const std::string& name : room_layout::rooms()) check_layout(all, name);
}

}  // namespace tables
