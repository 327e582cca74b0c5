/*
 * Checks single items: how they complain of a missing part, how faulty tables are reported, and
 * what becomes of their listeners, behaviours, angle and name. Asking for a wrong part throws,
 * while a mistake in a table is noted in `errors` and leaves the other kinds usable. Apart from
 * the table's test, each puts its items into the fixture's room.
 */
#include <fstream>

#include "engine/files.hpp"
#include "game/rooms/installers.hpp"
#include "room_fixture.hpp"

namespace {

class a_room_item : public a_room {
protected:
    // Hands back the message as a string to compare; "none" means that nothing was thrown.
    static std::string complaint(auto ask) {
        try {
            ask();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "none";
    }
};

TEST_F(a_room_item, says_which_part_it_lacks) {
    room_item& copier = put({{"name", "copier"}});
    EXPECT_EQ(&copier.part("shape"), copier.item("shape"));
    EXPECT_EQ(complaint([&] { copier.part("lid"); }), "data/rooms/test_room/items.json: copier has no part lid");
    EXPECT_EQ(complaint([&] { copier.part<room_item>("shape"); }), "data/rooms/test_room/items.json: copier's part shape is of another type");
}

TEST_F(a_room_item, is_as_its_table_says_whatever_is_wrong_with_others) {
    // Read while the resources are still the game's own, since this test writes nothing but one
    // items.json into the folder used below.
    engine::files::data("data/parts.json");
    static int round = 0;                  // what has been read is kept
    const std::string room = "mistakes_" + std::to_string(++round);
    std::filesystem::create_directories(folder / "data/rooms" / room);
    // The temporary stream closes at the end of this statement, so the file is complete before it
    // is read.
    std::ofstream(folder / "data/rooms" / room / "items.json") << R"({
        "ball": {"drawing": "", "touchable": true}, "cup": {"drawing": "rooms/hall/bag", "skin": "blu"}, "egg": {"like": "egg"},
        "hen": {"like": "egg"}, "kite": {"like": "kyte"}})";
    engine::files::use(engine::files::folder::resources, folder);
    const auto& kinds = item_definitions::of(room);
    engine::files::use(engine::files::folder::resources, paths::resources);
    using testing::HasSubstr;
    // Exactly these four, in this order, so "ball" has none. "hen" is like "egg", which is like
    // itself, so the endless chain is told for both.
    EXPECT_THAT(errors, testing::ElementsAre(HasSubstr("/items.json: cup: there is no drawing rooms/hall/bag_blu"),
                                             HasSubstr("items.json: egg: like: it would be like itself"),
                                             HasSubstr("items.json: hen: like: it would be like itself"),
                                             HasSubstr("items.json: kite: like: there is no kind kyte")));
    EXPECT_TRUE(kinds.find("ball").touchable);
}

TEST_F(a_room_item, hears_nothing_after_its_removal) {
    struct ear : engine::mortal {
        explicit ear(int& heard) {
            engine::events::listen(*this, "bell", [&heard](const engine::event&) { ++heard; });
        }
    };
    int heard = 0;
    room_item& box = put({{"name", "box"}});
    // The ear belongs to the box and goes with it, which ends its listening: the second bell isn't
    // counted.
    box.own<ear>(heard);
    engine::events::dispatch({"bell"});
    room().destroy_and_remove_item(box);
    engine::events::dispatch({"bell"});
    EXPECT_EQ(heard, 1);
}

// A behaviour that this room and "common" both find among the shared ones.
TEST_F(a_room_item, gets_each_shared_behaviour_once) {
    static int installed;
    installed = 0;
    // The key is made of the item's id: "ball" gives "add_ball_functions". The shared table
    // outlives the test, hence the erasing below.
    installers("")["add_ball_functions"] = [](room_item&) { ++installed; };
    put({{"name", "ball"}, {"def", "common"}});
    installers("").erase("add_ball_functions");
    EXPECT_EQ(installed, 1);
}

TEST_F(a_room_item, keeps_the_angle_that_its_own_drop_gave_it) {
    room_item& pencil = thing("pencil", 300, 100);
    pencil.on_drop = [&pencil] { pencil.rotation = 30; };
    carry(pencil, 400, 100);
    run(1000);
    EXPECT_EQ(pencil.rotation, 30);
    EXPECT_EQ(pencil.rotation_now(), 30);
}

TEST_F(a_room_item, goes_before_a_part_of_the_same_name) {
    room_item& table = put({{"name", "table"}});
    item_placement drawer;
    drawer.name = drawer.id = "drawer";
    auto& part = table.add_item<room_item>("drawer", table, drawer, room_item::source{.room = room(), .parent = &table});
    part.pos_update = [&part](float fraction) { part.alpha = fraction; };
    room().add_part(part);
    EXPECT_EQ(room().find("drawer"), &part);
    // A part added to the room also hears of position updates, though it stands in the table.
    room().on_position_update(0.5f);
    EXPECT_EQ(part.alpha, 0.5f);
    room_item& own = put({{"name", "drawer"}});
    EXPECT_NE(&own, &part);
    EXPECT_EQ(room().find("drawer"), &own);
}

}  // namespace
