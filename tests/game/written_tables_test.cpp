// What our own tables make no use of, and authors may write all the same: none of it is complained of, and each does what it
// says. And where they slip, the game goes on.
#include <gmock/gmock.h>

#include <regex>

#include "game/collections/def_fish.hpp"
#include "game/collections/load.hpp"
#include "game/frame/def_languages.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/lib_database.hpp"
#include "game/lib_ads/call_values.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"
#include "game/minigames/fruits/definitions.hpp"
#include "game/minigames/merging/definitions.hpp"
#include "game/minigames/piano/songs.hpp"
#include "game/minigames/potion_making/bottle.hpp"
#include "game/minigames/potion_making/liquid.hpp"
#include "game/minigames/potion_making/pot.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/nursery/incubator.hpp"
#include "game/particles/effect.hpp"
#include "game/rooms/clothes.hpp"
#include "game/rooms/def_shop_item_links.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/tables/tables.hpp"
#include "tests/game/minigames/all_games.hpp"
#include "tests/game/minigames/minigame_playing.hpp"
#include "tests/game/other_tables.hpp"
#include "tests/game/visiting.hpp"

namespace {

using engine::json;
using testing::IsEmpty;

// Without an extension, because the rows below need both the picture and its sprite data.
const std::string fish = "images/fish/f3_f3", eggs = "images/minis/minis_eggs/eggs/";
// A null in a merge patch removes the field of that name, where any other value would replace it.
const json nothing;                              // leaves a field out

// The table is a path below data without its extension, the place a JSON pointer into it, where an
// empty one means the whole table. What is said is merged into that place: objects field by field,
// while arrays and plain values replace what was there.
struct words {
    const char *table, *place;
    json said;
};
// Rows are applied from top to bottom, and several may change one record: the first of the minis
// gets a path and pack from one row, then sizes from the next. Places count from 0 while the ids
// in the checks below count from 1, so /clothes/hats/3 is hat 4 and /languages/8 would be language
// 9. A new row needs a check in are_taken_at_their_word if its effect can be seen.
const words written[] = {
    {"particles", "/dust_particles/properties", {{"colorChange", {-200, -200, -200}}, {"font", "digital"}}},
    {"particles/snow_ui", "", {{"emitterType", 1}, {"sourcePositionx", 3}, {"sourcePositiony", 3}, {"minRadius", 5},
                               {"minRadiusVariance", 1}, {"maxRadius", 40}, {"maxRadiusVariance", 1}}},
    {"popups", "/kinds/magic_broom/icon", {{"image", fish + ".png"}, {"sprite_data", fish + ".json"}}},
    {"minis", "/minis/0", {{"path", "images/minis/minis/"}, {"pack", "update1"}}},
    {"minis", "/minis/0", {{"minimap", {{"width", 60}, {"height", 58}}}, {"book", {{"width", 100}, {"height", 90}}}}},
    {"minis", "/minis/0/egg", {{"eggs_dir", eggs}, {"width", 65}, {"height", 66}}},
    {"minis", "/minis/0/egg_bg", {{"dir", eggs + "incubator_egg_backgrounds/"}}},
    {"heroes/heroes", "/0", {{"current_hat", 2}, {"current_glasses", 3}, {"current_room", "wardrobe"}}},
    {"heroes/modes", "/modes/greeting", {{"start", {"random15"}}, {"next", "wardrobe_stool"}}},
    {"heroes/wishes", "/0", {{"width", 80}, {"height", 88}}},
    {"shop_items", "/clothes/hats/3", {{"is_reward", true}}},
    {"potions", "/potion_def_numbers/13", {{"width", 50}, {"height", 90}, {"shadow_width", 60}, {"shadow_height", 20},
                                           {"database_name", "potion_of_love"},
                                           {"pot_potion", {{"name", "pot_potion_love.png"}, {"width", 80}}},
                                           {"outline_potion", {{"image", fish + ".png"}, {"width", 30}, {"height", 20}}}}},
    {"potions", "/ingredients/4", {{"name", "images/minigames/chemistry/mg_ingredients/ingredient_a.png"},
                                   {"width", 70}, {"height", 70}, {"icon_big", {{"width", 90}, {"height", 90}}},
                                   {"popup", {{"offset_x", 2}, {"offset_y", 3}, {"scale", 0.9}}}}},
    {"minigames/chemistry/potion_making", "/hint_slots/0", {{"type", "big_bounce"}}},
    {"minigames/chemistry/potion_making", "/ingredient_looks/4/particle_colors/0",
     {{"colorStart", {9, 9, 9}}, {"num_of_particles", 4}}},
    {"minigames/chemistry/potion_making", "/mortar/1", {{"group", "bowl"}}},
    {"minigames/chemistry/cooking_shows", "/shows/potion_love", {{"emerge", nothing}, {"sound", {{"delay", 100}}}}},
    {"minigames/chemistry/cooking_shows", "/shows/potion_shine/props/0", {{"width", 60}, {"height", 50}}},
    {"minigames/chemistry/cooking_shows", "/shows/potion_shine/props/0/steps/0", {{"ease", "myOutElastic"}}},
    {"aquarium", "/scenery/1", {{"width", 50}, {"height", 70}}},
    {"fish", "/fish/1/sprite", {{"name", "fish"}, {"image", fish + ".png"}, {"sprite_data", fish + ".json"}}},
    {"minigames/biologyroom/merging", "/medium/0", {{"alpha", 0.5}, {"blend", "multiply"}}},
    {"minigames/biologyroom/merging", "/levels/1", {{"sound", nothing}}},
    {"minigames/biologyroom/merging", "/boosters/3", {{"time", nothing}}},
    {"minigames/hall/crossing", "/pickups/0", {{"special", nothing}}},
    {"minigames/artroom/fruits", "/addons/0/def/0", {{"width", 40}, {"height", 30}}},
    {"minigames/artroom/fruits", "/addons/3/def/0", {{"sequence", {{"name", "blink"}, {"frames", {1, 2}}, {"time", 500}}}}},
    {"coin_shop", "/packs/0", {{"is_rewarded", true}, {"reward", 7}}},
    {"album", "/packets/0", {{"cards", 4}}},
    {"shop_item_links", "/hall/wall", {{"direction", nothing}}},
    {"album", "/tab_backgrounds/packets", {{"fill", nothing}}},
    {"album", "/tab_backgrounds/fish", {{"gradient", nothing}}},
    {"new_game", "", {{"stats", {{"coins_progress", nothing}}}, {"potions", {{"potion_2", {{"qty", 3}}}}}}},
    {"languages", "/8", {{"code", "pt-BR"}, {"locale_identifier", true}}},
    {"minigames/musicroom/piano", "/songs/7/0/0", {460, "w10", "w11", "x"}},
    {"settings", "/all", {{"preload_time_video", 9}, {"push_notifications_days", 3}, {"gdpr_request", true},
                          {"banner_size", "LARGE"}, {"banner_sticker", 1}, {"banner_border", true},
                          {"ironsource_test_suite", true}, {"mintegral_app_key", "0f"}, {"inmobi_account_id", "1e"}}},
    {"constants", "/others", {{"dress_scale", 0.2}, {"hat_scale", 0.5}, {"glasses_scale", 0.5},
                              {"force_interstitial_time", 180000}}},
    {"constants", "/coins", {{"gift_reward_amount", 3}}},
};

// Changes the tables in its constructor. A fixture must name it before the base that runs the
// game, since bases are built in the order they are listed and the changes have to be there first.
struct all_that_was_written : protected other_tables {
    all_that_was_written() {
        for (const auto& [table, place, said] : written)
            change("data/" + std::string(table) + ".json", [&](json& record) {
                // The pointer makes a place that does not exist yet, which lets a row add a whole
                // new record such as an egg_bg. For the same reason a misspelt place raises no
                // error here; it just adds a field that nobody reads.
                record[json::json_pointer(place)].merge_patch(said);
            });
    }
};

// The tables come first among the bases and so are changed before minigame_playing is built, and
// are let go after it is destroyed.
class authors : protected all_that_was_written, public minigame_playing {
protected:
    // Runs once both bases are built, so what is loaded here already has the rows in it.
    authors() { collections::load(); }
};

// Looks for complaints alone; whether the values have any effect is left to the next test. Where
// runs_here says no, the test ends early and counts as passed.
TEST_F(authors, may_write_what_has_a_meaning) {
    if (!runs_here()) return;
    // Checked on its own before any scene is entered, so a complaint about the tables can be told
    // from one made by a scene. The errors pile up, and the last check covers all the visits.
    tables::mend();
    EXPECT_THAT(errors, IsEmpty());
    for (const a_game& game : all_games) enter(game.scene);
    for (const char* scene : {"scene_hall", "scene_wardrobe", "scene_chemistryroom", "scene_potions_shop", "scene_minis",
                              "scene_album"})
        enter(scene);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(authors, are_taken_at_their_word) {
    if (!runs_here()) return;
    enter("scene_wardrobe");
    // Heroes
    const hero_record& zenko = *services::lib_inventory.find(1);
    // The row changed the record at index 0, which is the hero with id 1.
    EXPECT_EQ(zenko.current_hat, 2);
    EXPECT_EQ(zenko.current_glasses, 3);
    hero_character& hero = rooms::current()->wrapper()->room()->heroes.add_character(6, 300, 100)->character;
    hero.set_sitting(false);
    hero.set_animation_mode("greeting");
    // Long enough for the greeting to play through and go on to the mode its row names as next.
    // Without that field taking effect the mode would not be wardrobe_stool.
    run(5000);
    EXPECT_EQ(hero.animation_mode, "wardrobe_stool");
    const clothes& hats = clothes::of("hat");
    // Hat 4 is the one marked as a reward, so it has to be won before it is owned. Saving it below
    // stands for winning it.
    EXPECT_FALSE(hats.is_owned(4)) << "a reward";
    lib_database::save_owned_item("clothes", "hats", 4);
    EXPECT_TRUE(hats.is_owned(4));

    // Pictures
    lib_popups::show_popup("magic_broom");
    EXPECT_TRUE(lib_popups::open_popup()->item<engine::sprite>("icon"));
    // Index 1 in the table is fish 2; the sprite of its row replaced the image it had.
    EXPECT_EQ(def_fish::find(2)->sprite.image, fish + ".png");
    EXPECT_EQ(def_minis::find(1)->minimap.width, 60);
    EXPECT_EQ(def_minis::find(1)->egg_size.height, 66);
    // Compared exactly, which works because 0.5 has no rounding in a float.
    EXPECT_EQ(merging::definitions::get().medium[0].alpha, 0.5f);
    EXPECT_EQ(fruits::definitions::get().sets[0].addons[0].width, 40);
    particle_type dust;
    dust.read(effect::find("dust_particles")->types[0].properties);
    // A negative change has to come through as it is, neither cut off at 0 nor wrapped round.
    EXPECT_EQ((*dust.colorChange)[0], -200);

    // The laboratory: the first recipe is that of the potion of love
    auto& lab = *open_game<game_object>("scene_chemistry_potion_making").item<potion_making::lab_table>("table");
    lab.pot().fill(0, 1);
    // 80 is the width written under pot_potion, and the 90 below is the height of the potion
    // itself. The two pictures are sized apart from each other, so mixing them up would show here.
    EXPECT_EQ(lab.pot().liquid().surface().w, 80);
    EXPECT_EQ(lab.pot().bottles()[0]->item<engine::image>("potion")->h, 90);
    // Counted under the database_name from the row. The count is 1 afterwards because the new game
    // began without any of this potion.
    lib_database::inc_potions_qty(lab.pot().potion.database_name);
    EXPECT_EQ(lib_database::get_potions_qty("potion_of_love"), 1);

    EXPECT_FALSE(lab.pot().potion.icon().contains("outline")) << "it has one of its own";

    // The rest
    EXPECT_THAT(def_shop_item_links::room("hall").at("wall").direction, testing::AnyOf("up", "down"));
    // The folder is empty at the start, so the game begins with what new_game gives, including the
    // three from the row.
    EXPECT_EQ(lib_database::get_potions_qty("potion_2"), 3) << "of a new game";
    // The row at index 8 is language 9. As it goes by its locale identifier, the region counts
    // too: pt-PT finds no language and gives 0 instead of falling back on pt-BR.
    EXPECT_EQ(language_of("pt-BR"), 9);
    EXPECT_EQ(language_of("pt-PT"), 0);
    // The notes w10 and w11 become the keys 10 and 11; the leading 460 and the closing x add no
    // key.
    EXPECT_EQ(piano::songs()[0][0].keys, (std::vector{10, 11}));
    EXPECT_EQ(call_value("banner_size", {}), "LARGE");
    // Has to stay text, though it begins like a number.
    EXPECT_EQ(call_value("inmobi_account_id", {}), "1e");
    EXPECT_EQ(call_value("banner_width", {}), 320) << "nobody has set it";
    // The setting preload_time_video ends up here under another name, as the wait before a video
    // is loaded.
    EXPECT_EQ(lib_ads_v2().timing.at("video").at("preload_after_time"), 9);
    EXPECT_THAT(errors, IsEmpty());
}

// ---- slips ----

struct slips : protected other_tables {
    // Unlike the rows above, these use at, which throws if a name is gone. So when a table changes
    // its shape the fixture fails loudly instead of testing nothing.
    slips() {
        change("data/aquarium.json", [](json& tank) {
            // These two take effect once the christmas pack is switched on, as the test does
            // before its first visit.
            for (const char* name : {"seaweed_1", "eel_hole_1"}) tank.at("not_at_christmas").push_back(name);
            tank.at("front").erase(2);           // the frame
        });
        change("data/rooms/classroom/layout.json", [](json& room) {
            // The game's own name for this thing is no longer found in the room. The test asks for
            // it as shelf, so it would also notice if no bookshelf had been there to rename.
            for (json& item : room.at("room_items_def"))
                if (item.at("name") == "bookshelf") item["name"] = "shelf";
        });
        change("images/minis/spine/minis_skeleton.json", [](json& pets) {
            // Works on the whole text, so a name changes where it is defined and where it is
            // referred to, and the skeleton still fits together: at_mouth becomes at_mouth_. The
            // quotes keep longer names that contain one of these from being touched.
            pets = json::parse(std::regex_replace(pets.dump(), std::regex("\"(L_arm_extra|at_mouth)\""), "\"$1_\""));
        });
    }
};

// As with authors, the slips are listed first and so are in the tables before visiting is built.
class slips_of_authors : protected slips, public visiting {
protected:
    slips_of_authors() {
        collections::load();
        remember("hall", R"({"items": {}})");    // without its intro, which takes all touches
    }
};

// Goes through the classroom, the hall and the biology room, using in each the things whose tables
// were spoilt. The single check at the end covers all three visits.
TEST_F(slips_of_authors, end_no_visit) {
    if (!runs_here()) return;
    tavrin_settings.item_packs["christmas"] = true;
    enter("scene_classroom");
    tap(see(thing("shelf").part("cone")));
    run(500);

    // Stored before the hall is entered, so there are fish in the tank when the food arrives.
    lib_database::set_data("aquarium", "fishies", {{"placeholder_1", {{"id", 27}}}, {"placeholder_2", {{"id", 28}}}});
    enter("scene_hall");
    drag(see(thing("aquarium_food")), thing("aquarium").content_bounds().centre());
    run(5000);

    minis_data pet;
    // Past the egg and past its first time, so that entering the room finds a pet in incubator_1.
    // The line that fetches the pet dereferences it and needs one to be there.
    pet.mini_id = 1, pet.egg_hatched = true, pet.first_time = false;
    hatching_places::store(1, pet);
    enter("scene_biologyroom");
    mini& hatched = *thing("incubator_1").owned<nursery::incubator>()->pet();
    // Makes the pet hold something while its arm and mouth names are spoilt, then let go again.
    hatched.paws.take(add("baby_bottle", 300, 100), "");
    run(500);
    hatched.paws.put_down();
    run(500);
    EXPECT_THAT(errors, IsEmpty());
}

}  // namespace
