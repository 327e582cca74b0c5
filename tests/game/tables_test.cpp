// What authors of tables are told before the game starts, and that it starts all the same.
#include "game/devtools/tables/tables.hpp"

#include <gmock/gmock.h>

#include <fstream>

#include "engine/files.hpp"
#include "engine/replaced_data.hpp"
#include "game/collections/load.hpp"
#include "game/minigames/load.hpp"
#include "game/rooms/room_layout.hpp"
#include "tests/game/playing.hpp"

namespace {

using engine::json;
using testing::Contains;
using testing::IsEmpty;
using testing::StartsWith;

class the_tables : public playing {
protected:
    the_tables() { collections::load(), minigames::load(); }
};

TEST_F(the_tables, name_what_exists) {
    tables::check();
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(the_tables, lose_only_what_is_wrong) {
    const std::string hall = "data/rooms/hall/layout.json", kinds = "data/rooms/hall/items.json";
    const std::string heroes = "data/heroes/heroes.json", shop = "data/shop_items.json";
    const std::string fonts = "data/fonts.json", buttons = "data/interface.json", kept = "data/kept_files.json";
    const struct {
        std::string file, place;
        json value;
        std::string told;
    } mistakes[] = {
        {heroes, "/0/curent_dress", 3, "zenko: curent_dress: nobody reads it"},
        {heroes, "/0/sort_index", "first", "zenko: sort_index: \"first\" is no number"},
        {heroes, "/0/voice", "q", "zenko: voice: nobody speaks with the voice q"},
        {heroes, "/0/baby_outfits/0", "first", "zenko: baby_outfits: \"first\" is no number"},
        {shop, "/clothes/hats/0/price", "5", "clothes: hats: "},
        {shop, "/hall/door/0/slidr", "hue", "hall: door: "},
        {fonts, "/fonts/digital", "segmnts", "fonts: digital: there is no face segmnts"},
        {buttons, "/buttons/home_button/place/left", "29", "buttons: home_button: place: left: \"29\" is no number"},
        {buttons, "/buttons/home_button/scene", "scene_hal",
         "buttons: home_button: scene: there is no scene scene_hal"},
        {kept, "/beginnings/0", 5, "beginnings: 5 is no text"},
        {hall, "/room_items_def/3/x", "1900", "room_items_def: "},
        {hall, "/room_maxx", 2000, "room_maxx: nobody reads it"},
        {kinds, "/football/properties/drop_sound", "bonce_1",
         "football: properties: drop_sound: there is no sound bonce_1"},
        {kinds, "/football/properties/hold_skin_name", "hold_fotball",
         "football: properties: hold_skin_name: heroes have no skin hold_fotball"},
        {kinds, "/football/properties/is_movable", true, "football: properties: is_movable: nobody reads it"},
        {kinds,
         "/football/add_functions",
         {"add_bal_functions"},
         "football: add_functions: there is no behaviour add_bal_functions"},
        {kinds, "/football/variants", {"red", "blue"}, "football: variants: \"red\" is no record"},
        {kinds,
         "/football/parts",
         {{{"name", "bal"}, {"visible", false}}},
         "football: parts: the drawing has no part bal"},
    };
    for (const auto& [file, place, value, told] : mistakes) {
        SCOPED_TRACE(file + place);
        const json right = engine::files::data(file);
        json written = right;
        written[json::json_pointer(place)] = value;
        engine::files::replace_data(file, written);
        errors.clear();
        tables::check();
        EXPECT_THAT(errors, Contains(StartsWith(file + ": " + told)));
        errors.clear();
        tables::check();  // what the game reads now
        EXPECT_EQ(errors.empty(), !place.ends_with("parts"));
        EXPECT_GT(room_layout::of("hall").room_items_def.size(), 20);
        engine::files::replace_data(file, right);
    }
}

TEST_F(the_tables, end_the_start_when_the_game_cant_do_without_what_they_lack) {
    const std::string file = "data/interface.json";
    const json right = engine::files::data(file);
    json written = right;
    written["buttons"]["home_button"].erase("place");
    engine::files::replace_data(file, written);
    EXPECT_THAT(tables::check,
                testing::ThrowsMessage<std::runtime_error>(file + ": buttons: home_button: place is missing"));
    engine::files::replace_data(file, right);
}

TEST_F(the_tables, have_no_property_that_their_readme_keeps_to_itself) {
    std::ifstream file(paths::sources + "/data/rooms/README.md");
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    for (const auto& [name, shape] : engine::files::data("data/tables.json").at("properties").items())
        EXPECT_NE(text.find("`" + name + "`"), text.npos) << name;
}

}  // namespace
