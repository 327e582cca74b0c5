// One more hero and one more potion, made as designers make them: a line in a table, and a drawing.
#include "engine/sound.hpp"
#include "game/frame/def_potions.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/hero_item.hpp"
#include "tests/game/other_tables.hpp"
#include "tests/game/visiting.hpp"

namespace {

using engine::json;

// He looks like the first one.
class more_tables : protected other_tables {
protected:
    // The order matters: the change of the heroes sets number, and the change of the skeleton puts
    // it into the skin names. In the process that only starts the other one, nothing is changed
    // and number stays 0.
    more_tables() {
        change("data/heroes/heroes.json", [this](json& heroes) {
            heroes.push_back(heroes.at(0));
            // Heroes count from 1, so the number of the last is the size after adding.
            number = int(heroes.size());
        });
        change("data/potions.json", [](json& lab) {
            json& potions = lab.at("potion_def_numbers");
            potions.push_back(potions.at(0));
            potions.back().update({{"potion_name", "potion_giant"}, {"size", 1.3}});
        });
        change("images/spine/animal_skeleton.json", [this](json& skeleton) {
            json& skins = skeleton.at("skins");
            // Walks over a copy, since adding to the list would make the loop's iterators invalid.
            for (json skin : json(skins)) {
                const std::string name = skin.at("name");
                for (const std::string kind : {"animal_", "dress_22_"}) {
                    const std::string first = kind + "1";
                    // Takes "animal_1" and "animal_1_b" but not "animal_10". For number 12 they
                    // become "animal_12" and "animal_12_b".
                    if (name != first && !name.starts_with(first + "_")) continue;
                    skin["name"] = kind + std::to_string(number) + name.substr(first.size());
                    skins.push_back(skin);
                }
            }
        });
    }
    int number = 0;  // his
};

// Bases are built from left to right: the tables must be replaced before visiting starts the game.
class a_new_hero : protected more_tables, public visiting {};

TEST_F(a_new_hero, needs_no_compiler) {
    // In the first process the test ends here; its result is that of the second.
    if (!runs_here()) return;
    for (const std::string& name : room_layout::rooms()) {
        SCOPED_TRACE(name);
        visit_with_hero(name, {300, 140}, number);
        ASSERT_TRUE(room().heroes.find(number));
        run(1000);
    }
    visit_with_hero("musicroom", {300, 140}, number);
    hero_item& hero = *room().heroes.find(number);
    room().drag.take_out(hero, true);
    ASSERT_TRUE(thing("stage_stand").insert_item(hero, insert_request()));
    run(1000);
    bool sings = false;
    // Any one channel will do, and channels count from 1.
    for (int channel = 1; channel <= engine::audio::channels; ++channel)
        sings |= engine::audio::file(engine::audio::on_channel(channel)).find("zenko_disco") != std::string::npos;
    EXPECT_TRUE(sings);

    for (const potion_def& potion : def_potions::list()) {
        hero.character.set_potion(potion.potion_name);
        run(300);
    }
    // The new potion was added at the end of the table, so it is the last one he drank.
    EXPECT_EQ(hero.character.potion_size, 1.3f);
    hero.character.set_potion(def_potions::clean);
    EXPECT_EQ(hero.character.potion_size, 1);
    for (int dress = 1; dress <= int(def_shop_items::list("clothes", "dresses").size()); ++dress) {
        hero.character.set_dress(dress);
        run(20);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
