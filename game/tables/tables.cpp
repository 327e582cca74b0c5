/*
 * Looks through the data tables at the start, reports what is wrong and hands mended tables to the
 * game. `mend` first brings each listed table into its shape and keeps it in one `contents`, which
 * the later checks read, so they work on mended values. Those checks compare tables with each
 * other and with pictures, modes and keys; most just report, while potions and colour steps are
 * also replaced. The checks called through `look` end alone if they throw. The rooms follow, and
 * what they say about each other comes last.
 */
#include "game/tables/tables.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/render/stored_picture.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/heroes/def_animation.hpp"
#include "game/minigames/mathematics/equations.hpp"
#include "game/minigames/piano/songs.hpp"
#include "game/tables/room_tables.hpp"
#include "game/tables/table_words.hpp"

namespace tables {

namespace {

using engine::json;
using namespace nlohmann::literals;

bool has_picture(const std::string& name) { return engine::stored_pictures().contains(name); }

void mend_table(contents& all, const std::string& file, const table_shapes& shapes, const std::string& shape) {
    // Overwrites what `all` may hold of this file. The reference goes into the map, so the later
    // checks see the mended table, whether or not it was replaced for the game.
    json& table = all.tables[file] = engine::files::peek_data(file);
    const std::vector<std::string> mistakes = shapes.mend(table, shape, file);
    std::ranges::for_each(mistakes, engine::report_error);
    if (!mistakes.empty()) engine::files::replace_data(file, table);
}

// What each is when nobody sets it.
json usual_settings() {
    json all;
    build_settings usual;
    usual.each_field([&all](auto name, const auto& field) {
        // A field that can be empty has no value to show, so a default one of its inner type
        // stands in, such as 0 for a whole number. `decltype` doesn't evaluate `*field`, so an
        // empty one isn't read.
        if constexpr (requires { field.has_value(); }) all[name] = std::remove_cvref_t<decltype(*field)>();
        else all[name] = field;
    });
    return all;
}

// Their record knows what they are; the game then goes without those that are wrong. `unused`: what builds for other
// frames say, and no service here asks for.
void check_settings(const json& unused) {
    const std::string file = "data/settings.json";
    const json editions = engine::files::peek_data(file);
    // Serves the messages alone: it tells a known setting with a wrong value from a name that
    // nobody reads, and shows what the value should look like.
    const json usual = usual_settings();
    if (!editions.contains("all")) wrong(file + ": ", "all is missing");
    for (const auto& [edition, row] : editions.items()) {
        // Fresh for each edition, so that nothing of one row is still there when the next is
        // taken.
        build_settings settings;
        const json left = record::take(settings, row);
        for (const auto& [name, value] : left.items())
            if (std::find(unused.begin(), unused.end(), name) == unused.end())
                wrong(file + ": " + edition + ": " + name + ": ",
                      usual.contains(name) ? value.dump() + " must be like " + usual[name].dump() : "nobody reads it");
    }
}

// ---- heroes and clothes ----

// What is sold by its number must be drawn under that number.
void check_clothes(contents& all) {
    const std::string file = "data/shop_items.json";
    // A list that is absent counts as empty. Numbers start at 1, so three hats ask for "hat_1" to
    // "hat_3".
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
        // Counted before the price is looked at, because the number is the hero's position among
        // all, free ones included. If the third hero is the first with a price, the name under "3"
        // is asked for.
        ++number;
        if (hero.value("price", 0) <= 0) continue;
        if (!names.contains(std::to_string(number)))
            wrong(where, "data/texts/heroes.json has no name for number " + std::to_string(number));
        if (!has_picture("images/ui/popups/popup_" + name + ".png"))
            wrong(where, "there is no portrait art/images/ui/popups/popup_" + name + ".svg");
    }
}

// Of the others the album can't tell a price.
void check_fish(contents& all) {
    // Only the counts are compared, and only too few are told; without a list in the shop that is
    // 0.
    const auto sold = all.of("data/shop_items.json").value("/fish/fish"_json_pointer, json::array()).size();
    const auto swim = all.of("data/fish.json").at("fish").size();
    if (sold < swim)
        wrong("data/shop_items.json: fish: ", "there are " + std::to_string(sold) + " instead of " + std::to_string(swim));
}

// ---- potions ----

// What of a list that names potions or ingredients by their numbers isn't there.
std::string unknown_in(const json& lab, const std::string& list, const json& entry) {
    const auto find = [&lab](const char* what, const char* section, const json& number) -> std::string {
        // Potions and ingredients are numbered from 1: with 8 potions, 1 to 8 are there, while 0
        // and 9 are unknown.
        const bool is_there = number >= 1 && number <= lab.at(section).size();
        return is_there ? "" : std::string("there is no ") + what + " " + number.dump();
    };
    if (list == "potion_order") return find("potion", "potion_def_numbers", entry);
    if (list == "ingredients_order") return find("ingredient", "ingredients", entry);
    // A recipe is a record, unlike the bare numbers of the two orders. Without a potion it counts
    // as number 0, which is unknown. The first unknown thing is told and the rest of the recipe
    // isn't looked at.
    std::string unknown = find("potion", "potion_def_numbers", entry.value("potion", json(0)));
    for (const json& ingredient : entry.at("ingredients"))
        if (unknown.empty()) unknown = find("ingredient", "ingredients", ingredient);
    return unknown;
}

// Shelves and notebook do without what isn't there. A potion that has no show over the pot, or no button in the notebook,
// can't be made: it is switched off.
void check_potions(contents& all) {
    const std::string file = "data/potions.json", buttons = "images/minigames/chemistry/notebook/potion_button/";
    const std::string cooking = "data/minigames/chemistry/cooking_shows.json";
    // A copy, so that the end can compare it with the table in `all` and replace the data only if
    // something changed.
    json lab = all.of(file);
    json& potions = lab.at("potion_def_numbers");
    // Marks the potion in `lab` itself, so it must be handed a reference into it.
    const auto lacks = [&](json& potion, const std::string& what) {
        wrong(file + ": " + potion.value("potion_name", "") + ": ", what);
        potion["disabled"] = true;
    };
    for (const char* list : {"potion_order", "ingredients_order", "recipes"}) {
        json known = json::array();
        // The list is taken out of `lab` while its entries are sorted, which leaves null there.
        // `unknown_in` doesn't mind, as it looks at the potions and ingredients, not at these
        // lists.
        for (const json& entry : std::exchange(lab.at(list), json()))
            if (const std::string unknown = unknown_in(lab, list, entry); unknown.empty()) known.push_back(entry);
            else wrong(file + ": " + list + ": ", unknown);
        lab.at(list) = std::move(known);
    }
    // Must come after the lists are sorted: the recipes left name potions that exist, so number
    // minus one is a valid index. Potions without a recipe aren't looked at, and those switched
    // off already are passed over.
    for (const json& recipe : lab.at("recipes")) {
        json& potion = potions.at(recipe.at("potion").get<std::size_t>() - 1);
        if (potion.value("disabled", false)) continue;
        // The picture's file without its ending: "frog.png" gives "frog". Without a dot `rfind`
        // gives npos and the whole name stays.
        const std::string picture = potion.value("name", ""), name = picture.substr(0, picture.rfind('.'));
        // A missing mode is only told; the potion stays switched on.
        if (const std::string mode = potion.value("potion_name", ""); !def_animation::find(mode))
            wrong(file + ": " + mode + ": ", "data/heroes/modes.json has no mode " + mode);
        if (!all.of(cooking).at("shows").contains(name)) lacks(potion, cooking + " has no show " + name);
        for (const char* look : {"_button", "_button_lighter"})
            if (!has_picture(buttons + name + look + ".png"))
                lacks(potion, "there is no drawing art/" + buttons + name + look + ".svg");
    }
    if (lab != all.of(file)) engine::files::replace_data(file, lab);
}

// A step that lacks what its mode needs leaves the liquid as it is.
void check_colour_steps(contents& all) {
    // Which keys a step can't do without, by its mode. A mode that isn't listed makes `at` throw,
    // which ends this check before anything is replaced.
    static const std::map<std::string, std::vector<const char*>> needs = {{"hue_brightness", {"angle", "intensity"}},
                                                                          {"color_matrix", {"coefficients", "bias"}},
                                                                          {"blend_mode", {"color", "alpha"}},
                                                                          {"set_fill_color", {"color"}}};
    const std::string file = "data/minigames/chemistry/potion_making.json";
    json making = all.of(file);
    int recipe = 0;
    for (json& steps : making.at("pot_color_steps")) {
        ++recipe;
        for (json& step : steps) {
            const auto& keys = needs.at(step.at("mode"));
            // Finds the first missing key, so a step that lacks two is told once.
            const auto missing = std::ranges::find_if(keys, [&step](const char* key) { return !step.contains(key); });
            if (missing == keys.end()) continue;
            wrong(file + ": pot_color_steps: " + std::to_string(recipe) + ": ", *missing + std::string(" is missing"));
            // The step is replaced and not erased, so those behind it keep their positions.
            step = {{"mode", "hue_brightness"}, {"angle", 0}, {"intensity", 0}};
        }
    }
    if (making != all.of(file)) engine::files::replace_data(file, making);
}

// ---- small games ----

// Without them the songs go on.
void check_songs(contents& all) {
    const std::string file = "data/minigames/musicroom/piano.json";
    for (const auto& [song, phrases] : all.of(file).at("songs").items())
        for (const json& phrase : phrases)
            for (const json& note : phrase)
                for (std::size_t i = 1; i < note.size(); ++i)
                    if (const std::string key = note[i]; key.size() > 1 && !piano::find_key(key))
                        wrong(file + ": songs: " + song + ": ", "the piano has no key " + key);
}

// The game would have fewer sums or cards than it should.
void check_sums() {
    using namespace mathematics;
    // A copy of the source's state, put back at the end, so that the numbers drawn while looking
    // don't change those the game gets later.
    const auto chance = engine::random_source();  // which goes on as if nobody had looked
    // Tries each operation on each level. An empty key means that there is no gap; otherwise the
    // key is told as part of the path, with levels counted from 1.
    for (int number = 0; const level& at : definitions::get().levels) {
        const std::string where = "data/minigames/classroom/math.json: levels: " + std::to_string(++number) + ": ";
        for (const operation& of : definitions::get().operations)
            if (const std::string key = find_gap(of, at); !key.empty())
                wrong(where + key, ": too few different numbers for " + of.name + " up to " + std::to_string(at.max));
    }
    engine::random_source() = chance;
}

}  // namespace

void mend() {
    using namespace engine::files;
    contents all;
    const json described = peek_data("data/tables.json");
    // Made without a room, so "behaviour" can be judged properly only by the shapes made for each
    // room below.
    const table_shapes shapes(described, table_words());
    // Comes before the checks, which read many keys with `at` and rely on the shapes having been
    // put right.
    for (const auto& [file, shape] : described.at("files").items()) mend_table(all, file, shapes, shape);
    look([&] { check_settings(described.at("setting_without_use")); });
    // Each check has a `look` of its own, so one that throws doesn't keep the next from running.
    for (auto* check : {check_clothes, check_heroes, check_fish, check_potions, check_colour_steps, check_songs})
        look([&] { check(all); });
    for (const std::string& name : def_animation::unknown_names()) wrong("data/heroes/modes.json: modes: ", name);
    look(check_sums);

    for (const std::string& room : list(folder::resources, "data/rooms")) {
        // Made anew for each room, because the words know the room whose behaviours may be named.
        // A room needn't have a file of each kind; those that are absent are passed over.
        const table_shapes room_shapes(described, table_words(room));
        for (const auto& [kind, shape] : described.at("rooms").items())
            if (const std::string file = "data/rooms/" + room + "/" + kind; exists(folder::resources, file))
                mend_table(all, file, room_shapes, shape);
    }
    // Last, because it needs the tables of the rooms: `contents` builds a room's kinds once, from
    // the items it then holds, and they should be the mended ones.
    check_rooms(all);
}

}  // namespace tables
