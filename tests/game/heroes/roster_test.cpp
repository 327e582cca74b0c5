/*
 * Checks how saved hero rows become the array of characters, and how the hall copes when some
 * heroes cannot be built. The first test writes characters_data.json before the launch, compares
 * what was accepted row by row, then changes clothes, saves and loads again through lib_inventory.
 * The second wraps the fixture's before function so that chosen numbers throw, and then looks for
 * the others in the room.
 */
#include "game/frame/lib_database.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/heroes/def_heroes.hpp"
#include "game/heroes/lib_inventory.hpp"
#include "tests/game/heroes/hall.hpp"

namespace {

using roster = hall;

TEST_F(roster, takes_from_its_file_what_fits) {
    // A row's place in the file is its place in heroes. The empty rows fill places 4 to 10, so
    // that the guest's row lands at 11.
    engine::json rows = engine::json::array({
        {{"current_animal", 1},
         {"current_dress", 7},
         {"current_glasses", 2},
         {"potion_effect", {{"name", "potion_old"}, {"time", 5}}}},
        {{"current_dress", "green"}},
        {{"before_hazmat", 2}, {"before_hazmat_hat", "none"}},
        {{"price", 0}},
    });
    while (rows.size() < 11) rows.push_back(engine::json::object());
    rows.push_back({{"price", 1}, {"dont_show", false}});
    write("characters_data.json", rows.dump());
    launch([&] {
        run(started);
        auto& heroes = services::lib_inventory.array_of_characters;
        ASSERT_EQ(heroes.size(), def_heroes::list().size());
        EXPECT_EQ(heroes[0].current_dress, 7);
        EXPECT_EQ(heroes[0].current_hat, 0);
        EXPECT_EQ(heroes[0].current_glasses, 2);
        EXPECT_EQ(heroes[0].potion_effect, "") << "no potion outlasts the game";
        EXPECT_EQ(heroes[1].current_dress, 11) << "a damaged row is as at first";
        EXPECT_EQ(heroes[2].before_hazmat, 2);
        EXPECT_EQ(heroes[2].before_hazmat_hat, 0);
        EXPECT_FALSE(heroes[2].before_hazmat_glasses);
        EXPECT_EQ(heroes[3].price, 0) << "bought once";
        EXPECT_EQ(heroes[11].price, 70) << "guests keep their price";
        EXPECT_EQ(heroes[11].dont_show, !tavrin_settings.pack("update2"));

        lib_database::save_owned_item("clothes", "hats", 3);
        heroes[4].current_hat = 3;
        // Unlike hat 3 above, these two are not entered as owned, so loading puts back hat 0 and
        // dress 11.
        heroes[5].current_hat = 5, heroes[5].current_dress = 1;  // tried on when the game was killed
        lib_inventory::save_data();
        lib_inventory::init();
        EXPECT_EQ(heroes[4].current_hat, 3);
        EXPECT_EQ(heroes[5].current_hat, 0);
        EXPECT_EQ(heroes[5].current_dress, 11);
        EXPECT_EQ(heroes[2].before_hazmat_hat, 0);
    });
}

TEST_F(roster, leaves_out_who_fails) {
    const auto load = before;
    // load runs first, so that it cannot overwrite the factory that is set after it.
    before = [load] {
        load();
        services::lib_character.new_character = [](int number) {
            if (number == 1 || number == 3) throw std::runtime_error("no bones");  // in a chair, and on the shelf
            return std::make_unique<hero>(number);
        };
    };
    visit([&] {
        ASSERT_EQ(engine::scenes::current(), "scene_hall");
        for (int number = 1; number <= 6; ++number)
            EXPECT_EQ(room().heroes.find(number) != nullptr, number != 1 && number != 3) << number;
    });
}

}  // namespace
