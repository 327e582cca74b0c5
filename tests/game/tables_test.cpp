// What authors of tables are told before the game starts, and that it starts all the same.
#include "game/tables/tables.hpp"

#include <gmock/gmock.h>

#include <fstream>

#include "engine/files.hpp"
#include "engine/replaced_data.hpp"
#include "game/collections/def_fish.hpp"
#include "game/collections/load.hpp"
#include "game/display/image_def.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/def_languages.hpp"
#include "game/frame/def_potions.hpp"
#include "game/minigames/coloring/swatch.hpp"
#include "game/minigames/load.hpp"
#include "game/minigames/notebook/definitions.hpp"
#include "game/minis/world/world_data.hpp"
#include "game/particles/effect.hpp"
#include "game/particles/native_emitter.hpp"
#include "game/popups/popup.hpp"
#include "game/rooms/def_shop_item_links.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/room_layout.hpp"
#include "game/ui/edge_place.hpp"
#include "tests/game/playing.hpp"

namespace {

using engine::json;
using testing::Contains;
using testing::IsEmpty;
using testing::StartsWith;

// The usual course of a test here is to spoil some tables, call tables::mend(), and then look at
// the messages in errors and at what engine::files::data() gives afterwards.
class the_tables : public playing {
protected:
    the_tables() { collections::load(), minigames::load(); }
};

// The tables as they stand must pass without a message. Other tests rely on this where they expect
// errors to be empty.
TEST_F(the_tables, name_what_exists) {
    tables::mend();
    EXPECT_THAT(errors, IsEmpty());
}

// place is a JSON pointer, where value is written. Just the beginning of a message is compared, so
// told may stop early, as "clothes: hats: " does.
struct mistake {
    std::string file, place;
    json value;
    std::string told;  // after the file's name
};

// Makes all of them at once, each in a place of its own, and puts everything right again, also what was mended since.
class mistakes {
public:
    // Copies all files that data/tables.json names before the first mistake is made, since mend()
    // may also change tables that have no mistake of their own.
    explicit mistakes(const std::vector<mistake>& made) {
        for (const auto& [file, shape] : engine::files::data("data/tables.json")["files"].items())
            right_.emplace(file, engine::files::peek_data(file));
        for (const auto& [file, place, value, told] : made) {
            json written = engine::files::data(file);
            // Does nothing for a file that is already kept. Overwriting instead would store the
            // first mistake in a file as right when the second is made.
            right_.emplace(file, written);
            // A pointer to a missing key creates it, which is how misspelled fields get in. An
            // index equal to a list's length adds an entry, and an empty pointer replaces the
            // whole table.
            written[json::json_pointer(place)] = value;
            engine::files::replace_data(file, written);
        }
    }
    // Runs even when a failed assertion or an exception ends the test early, so the next test
    // finds the tables as they were. Checks on mended data must come before this.
    ~mistakes() {
        for (auto& [file, table] : right_) engine::files::replace_data(file, table);
    }

private:
    std::map<std::string, json> right_;
};

const std::string hall = "data/rooms/hall/layout.json", kinds = "data/rooms/hall/items.json";
const std::string heroes = "data/heroes/heroes.json", modes = "data/heroes/modes.json", shop = "data/shop_items.json";
const std::string fonts = "data/fonts.json", buttons = "data/interface.json", kept = "data/kept_files.json";
const std::string album = "data/album.json", effects = "data/particles.json", pets = "data/minis.json";
const std::string lab = "data/potions.json";
const std::string sums = "data/minigames/classroom/math.json", crossing = "data/minigames/hall/crossing.json";

TEST_F(the_tables, lose_only_what_is_wrong) {
    // Places count from 0, while messages about levels and steps count from 1: /levels/1/lanes is
    // told as levels: 2. The value for /levels/5 is a copy of the fifth level, read before
    // anything is spoiled, and makes six where five are wanted.
    const std::vector<mistake> made = {
        {heroes, "/0/curent_dress", 3, "zenko: curent_dress: data/tables.json doesn't list it"},
        {heroes, "/0/sort_index", "first", "zenko: sort_index: \"first\" is no number"},
        {heroes, "/0/voice", "q", "zenko: voice: nobody speaks with the voice q"},
        {heroes, "/0/baby_outfits/0", "first", "zenko: baby_outfits: \"first\" is no number"},
        {modes, "/modes/fart/retruns", true, "modes: fart: retruns: data/tables.json doesn't list it"},
        {modes, "/modes/dance/can/0", "sing", "modes: dance: can: there is no ability sing"},
        {shop, "/clothes/hats/0/price", "5", "clothes: hats: "},
        {shop, "/hall/door/0/slidr", "hue", "hall: door: "},
        {fonts, "/fonts/digital", "segmnts", "fonts: digital: data/fonts.json has no segmnts"},
        {buttons, "/buttons/home_button/place/left", "29", "buttons: home_button: place: left: \"29\" is no number"},
        {buttons, "/buttons/home_button/scene", "scene_hal",
         "buttons: home_button: scene: there is no scene scene_hal"},
        {kept, "/beginnings/0", 5, "beginnings: 5 is no text"},
        {hall, "/room_items_def/3/x", "1900", "room_items_def: "},
        {hall, "/room_maxx", 2000, "room_maxx: data/tables.json doesn't list it"},
        {kinds, "/football/properties/drop_sound", "bonce_1",
         "football: properties: drop_sound: there is no sound bonce_1"},
        {kinds, "/football/properties/hold_skin_name", "hold_fotball",
         "football: properties: hold_skin_name: heroes have no skin hold_fotball"},
        {kinds, "/football/properties/is_movable", true,
         "football: properties: is_movable: data/tables.json doesn't list it"},
        {kinds,
         "/football/add_functions",
         {"add_bal_functions"},
         "football: add_functions: there is no behaviour add_bal_functions"},
        {kinds, "/football/variants", {"red", "blue"}, "football: variants: \"red\" is no record"},
        {album, "/packets/0/cards", true, "packets: packet_time: cards: true is no number"},
        {album, "/characters/1/bg_color", {300, 0, 0}, "characters: crocodile: bg_color: [300,0,0] is no colour"},
        {effects, "/dust_particles/properties/blendMode", "ad",
         "dust_particles: properties: blendMode: there is no blend ad"},
        {kinds, "/wall_shelf/variants", json::array(), "wall_shelf: variants: there are 0 instead of 1"},
        {lab, "/potion_order/0", 999, "potion_order: there is no potion 999"},
        {lab, "/ingredients_order/0", 0, "ingredients_order: there is no ingredient 0"},
        {lab, "/recipes/0/potion", 0, "recipes: there is no potion 0"},
        {lab, "/recipes/1/ingredients/0", 12, "recipes: there is no ingredient 12"},
        {lab, "/potion_def_numbers/1/size", 13,
         "potion_def_numbers: potion_char_turtle.png: size: 13 is no number from 0.3 to 2"},
        {lab, "/potion_def_numbers/0/name", "potion_clean.png",
         "potion_baby: data/minigames/chemistry/cooking_shows.json has no show potion_clean"},
        {pets, "/minis/0", "axolotl", "minis: \"axolotl\" is no record"},
        {sums, "/stickers/0/image", "sticker_bag_big",
         "stickers: ladybug: image: there is no picture images/minigames/classroom/mg_math/sticker_bag_big.png"},
        {sums, "/levels/5", engine::files::data(sums)["levels"][4], "levels: there are 6 instead of 5"},
        {"data/constants.json", "/coins/potion_price", -3, "coins: potion_price: -3 is no number from 0 to 9999"},
        {"data/popups.json", "/kinds/settings/title", "titel/settings",
         "kinds: settings: title: data/texts has no titel/settings"},
        {"data/seasons.json", "/xmas/from", "1 December", "xmas: from: \"1 December\" is no month and day"},
        {crossing, "/levels/1/lanes/road/max_size", nullptr, "levels: 2: lanes: road: max_size: null is no number"},
        {"data/minigames/chemistry/potion_making.json", "/pot_color_steps/7/1",
         {{"mode", "set_fill_color"}}, "pot_color_steps: 8: color is missing"},
    };
    const mistakes all(made);
    tables::mend();
    // Contains() finds a message at any position, so neither their order nor further messages
    // matter.
    for (const mistake& each : made) EXPECT_THAT(errors, Contains(StartsWith(each.file + ": " + each.told)));
    // Emptied so that the second mend() is judged by its own messages alone.
    errors.clear();
    tables::mend();  // what the game reads now
    EXPECT_THAT(errors, IsEmpty());
    // One item of the hall has a wrong x. Were the whole list dropped for it, this would fail.
    EXPECT_GT(room_layout::of("hall").room_items_def.size(), 20);
}

// Here dropping a wrong entry isn't enough, because a field or a full count is needed. The mistake
// is told, and a usable value has to stand in its place afterwards.
TEST_F(the_tables, have_all_that_the_game_cant_do_without) {
    // In these values {{"a", 1}} makes a record, and one more pair of braces makes a list holding
    // it. The value for /pieces is such a list with a single record, hence 1 instead of 9.
    const std::vector<mistake> made = {
        {sums, "/levels/0/max", "10", "levels: 1: max: \"10\" is no number"},
        {sums, "/levels/1/min", "one", "levels: 2: min: \"one\" is no number"},
        {sums, "/levels/2", json::object(), "levels: 3: sums is missing"},
        {sums,
         "/levels/3",
         {{"min", 1},
          {"mx", 50},
          {"sums", {5, 45}},
          {"products", {3, 16}},
          {"extra_sums", {5, 50}},
          {"extra_products", {3, 50}},
          {"extra_quotients", {3, 16}}},
         "levels: 4: mx: data/tables.json doesn't list it; did you mean max?"},
        {album,
         "/pieces",
         {{{"width", 96}, {"height", 72}, {"x", -62}, {"y", -62}}},
         "pieces: there are 1 instead of 9"},
        {sums, "/balloon_on_shelf", "high", "balloon_on_shelf: \"high\" is no record"},
        {buttons, "/buttons/album_button", json::object(), "buttons: album_button: place is missing"},
        {"data/constants.json", "/coins", json::object(), "coins: fruits_price is missing"},
    };
    const mistakes all(made);
    tables::mend();
    for (const mistake& each : made) EXPECT_THAT(errors, Contains(StartsWith(each.file + ": " + each.told)));
    const json table = engine::files::data(sums);
    // The text "10" is taken for the number it spells. "one" spells none, so the next check
    // expects a value from a neighbouring level.
    EXPECT_EQ(table["levels"][0]["max"], 10);  // as it was meant
    EXPECT_EQ(table["levels"][1]["min"], 1);   // as beside it
    // The misspelled mx held 50, and that value must arrive in max rather than be lost.
    EXPECT_EQ(table["levels"][3]["max"], 50);
    // An empty level is filled up whole. It is compared with the first level as mended, whose max
    // is a number again.
    EXPECT_EQ(table["levels"][2], table["levels"][0]);
    EXPECT_EQ(engine::files::data(album)["pieces"].size(), 9);
    EXPECT_EQ(engine::files::data("data/constants.json")["coins"]["fruits_price"], 3);
    EXPECT_TRUE(table["balloon_on_shelf"]["y"].is_number());  // there is nothing beside it
    EXPECT_TRUE(engine::files::data(buttons)["buttons"]["album_button"]["place"].is_object());
}

// A small game can't be entered without the names that it asks for.
TEST_F(the_tables, have_names_as_they_were_meant) {
    const std::string puzzle = "data/minigames/chemistry/ingredients_puzzle.json", aquarium = "data/aquarium.json";
    const std::string potion_making = "data/minigames/chemistry/potion_making.json";
    // Pairs each mistake with the name that mend() must put there. Some wrong names just lack a
    // letter, as tube_fil does, but whole has to become full, so the right name needn't look like
    // the wrong one.
    const std::vector<std::pair<mistake, std::string>> made = {
        {{puzzle, "/closet_pictures/1/idx", "door", "closet_pictures: nobody asks for door"}, "closet_door"},
        {{puzzle, "/tube_pictures/2/idx", "tube_fil", "tube_pictures: nobody asks for tube_fil"}, "tube_fill"},
        {{puzzle, "/tube_pictures/4/layer", "frnt", "tube_pictures: 5: layer: there is no puzzle_layer frnt"}, "front"},
        {{puzzle, "/folder", "images/chemistry/", "folder: there are no pictures in images/chemistry/"},
         "images/minigames/chemistry/mg_ingredients/"},
        {{potion_making, "/candle/3/idx", "candle_flam", "candle: nobody asks for candle_flam"}, "candle_flame"},
        {{potion_making, "/hint_slots/8/item", "buble", "hint_slots: nobody asks for buble"}, "bubble"},
        {{sums, "/balloon/2/part", "whole", "balloon: nobody asks for whole; did you mean full?"}, "full"},
        {{aquarium, "/groups/4", "fish2", "groups: nobody asks for fish2; did you mean fish_2?"}, "fish_2"},
    };
    std::vector<mistake> mistaken;
    for (const auto& [each, meant] : made) mistaken.push_back(each);
    const mistakes all(mistaken);
    tables::mend();
    for (const auto& [each, meant] : made) {
        EXPECT_THAT(errors, Contains(StartsWith(each.file + ": " + each.told)));
        // Read through the same pointer that wrote the mistake, so this also shows that the entry
        // was neither dropped nor moved.
        EXPECT_EQ(engine::files::data(each.file)[json::json_pointer(each.place)], meant);
    }
}

TEST_F(the_tables, dont_take_a_field_in_a_wrong_place_for_another) {
    // The name offset is close to offset_x, so a repair by likeness could carry the 40 over to it.
    // The mistake must be told without that. told is empty because the message is checked
    // separately below.
    const mistakes all({{kinds, "/football/properties/offset", 40, ""}});  // which areas have
    tables::mend();
    EXPECT_THAT(errors, Contains(StartsWith(kinds + ": football: properties: offset: data/tables.json doesn't list it")));
    EXPECT_FALSE(engine::files::data(kinds)["football"]["properties"].contains("offset_x"));
}

TEST_F(the_tables, may_leave_a_room_empty) {
    // An empty list can be a mistake, as the variants of wall_shelf show above with 0 instead of
    // 1, but a room may have no items. Its shop links are emptied along with them.
    const mistakes all({{"data/rooms/wardrobe/layout.json", "/room_items_def", json::array(), ""},
                        {"data/shop_item_links.json", "/wardrobe", json::object(), ""}});
    tables::mend();
    EXPECT_THAT(errors, IsEmpty());
}

// It is enough here that each mistake is told. mend() isn't run a second time and no mended value
// is checked, unlike in the tests above.
TEST_F(the_tables, are_told_what_nobody_can_put_right) {
    // The empty place of the gym's layout replaces the whole table by a record with one field, so
    // room_items_def is missing altogether.
    const std::vector<mistake> made = {
        {kinds,
         "/football/parts",
         {{{"name", "bal"}, {"visible", false}}},
         "football: parts: the drawing has no part bal"},
        {kinds, "/footbal", json::object(), "footbal: nothing is of this kind"},
        {"data/minigames/musicroom/piano.json", "/songs/7/0/0/1", "b8", "songs: 7: the piano has no key b8"},
        {shop, "/fish/fish", {{{"price", 3}}}, "fish: there are 1 instead of 28"},
        {kinds, "/copier/controls/insertable_items/0", "papr_1", "copier: insertable_items: nothing is called papr_1"},
        {hall,
         "/room_items_def/3",
         {{"name", "bell"}, {"id", "bell"}, {"y", 9}, {"layer", "floor"}},
         "bell: x is missing"},
        {"data/rooms/gym/layout.json", "", {{"room_max_x", 1800}}, "room_items_def is missing"},
        {lab, "/potion_def_numbers/3/potion_name", "potion_colour",
         "potion_colour: data/heroes/modes.json has no mode potion_colour"},
        {"data/settings.json", "/computer/shop_disabld", true, "computer: shop_disabld: nobody reads it"},
        {"data/settings.json", "/all/time_between_ads", "0", "all: time_between_ads: \"0\" must be like "},
        {"data/shop_item_links.json", "/hall/wall/item_id", "wal",
         "hall: wall: data/shop_items.json has no looks \"wal\""},
    };
    const mistakes all(made);
    tables::mend();
    for (const mistake& each : made) EXPECT_THAT(errors, Contains(StartsWith(each.file + ": " + each.told)));
}

// What files may say of it.
template <class Record>
std::vector<std::string> fields() {
    // Visits the fields of a default Record and keeps their names, not their values. A Record must
    // therefore be default-constructible, and each_field() has to name a field whatever its value
    // is.
    std::vector<std::string> names;
    Record{}.each_field([&](auto name, const auto&) { names.emplace_back(name); });
    return names;
}

// Compares in one direction: what the code reads must be listed in data/tables.json. A listed name
// that the code doesn't read goes unnoticed here.
TEST_F(the_tables, may_say_all_that_the_code_reads) {
    const json described = engine::files::data("data/tables.json");
    const auto hold = [&](std::initializer_list<const char*> records, const std::vector<std::string>& read) {
        // Each name stands between two spaces, so x is found in " x y " but not in " max_x ". This
        // also lets one key hold several names with spaces between them.
        std::string listed = " ";
        // Joins the given records, so a field may be listed in any one of them. at() throws if
        // data/tables.json has no such record.
        for (const char* record : records)
            for (const auto& [names, shape] : described.at(record).items()) listed += names + " ";
        for (const std::string& name : read)
            EXPECT_NE(listed.find(" " + name + " "), listed.npos) << *records.begin() << ": " << name;
    };
    hold({"properties"}, fields<item_properties>());
    // image_def is checked against three records in separate calls, so that each must list all its
    // fields. Given together, one record could make up for a gap in another.
    hold({"part"}, fields<image_def>());
    hold({"drawn"}, fields<image_def>());
    hold({"popup_icon"}, fields<image_def>());
    hold({"named_place"}, fields<named_place>());
    hold({"pattern_fill"}, fields<pattern_fill>());
    hold({"effect"}, fields<effect>());
    hold({"particles"}, fields<effect_type>());
    hold({"particle"}, fields<particle_type>());
    hold({"falling"}, fields<emitter_description>());
    hold({"popup"}, fields<popup_def>());
    hold({"edges"}, fields<edge_place>());
    hold({"button"}, fields<button_params>());
    hold({"link"}, fields<def_shop_item_links::shop_item_link>());
    hold({"look"}, fields<def_shop_items::shop_item>());
    hold({"fish"}, fields<fish_def>());
    hold({"fish_icon"}, fields<fish_icon>());
    hold({"fish_popup"}, fields<fish_place>());
    hold({"gift_step"}, fields<gift_pose>());
    // The opposite case: the fields of one struct are spread over four records, which therefore
    // have to be joined in one call.
    hold({"prices", "hours", "seconds", "other_constants"}, fields<shared_constants>());
    hold({"range"}, fields<value_range>());
    hold({"language"}, fields<language_def>());
    hold({"ingredient"}, fields<ingredient_def>());
    hold({"recipe"}, fields<recipe_def>());
    hold({"potion"}, fields<potion_def>());
    hold({"swatch"}, fields<coloring::swatch>());
    hold({"notebook_drawing"}, fields<notebook::doodle>());
}

TEST_F(the_tables, have_no_property_that_their_readme_keeps_to_itself) {
    // If the file can't be opened, text stays empty and each property is reported, so a wrong path
    // doesn't pass unnoticed.
    std::ifstream file(paths::sources + "/data/rooms/README.md");
    // Takes in the whole file, spaces and line breaks included; the empty braces make the end
    // iterator.
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    // The backquotes are part of what is searched for; without them x would be found inside max_x.
    // EXPECT_NE goes on after a failure, so one run names all the properties that the text lacks.
    for (const auto& [name, shape] : engine::files::data("data/tables.json").at("properties").items())
        EXPECT_NE(text.find("`" + name + "`"), text.npos) << name;
}

}  // namespace
