/*
 * Checks what a room remembers from one visit to the next: where things lie, calls to repeat on
 * them and values saved with them. Changes go into the room's state, which is written to a file
 * some seconds later or on leaving, and opening the room applies that file to the things of the
 * layout. `come_back` goes the whole way round, while `write_state` puts a file of the test's own
 * in between. The things get small functions that note what is replayed on them.
 */
#include <fstream>

#include "game/frame/utils/table_files.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/unnoted.hpp"
#include "room_fixture.hpp"

namespace {

// Outlives the room and the test, so it must be emptied before a replay that is to be looked at.
std::vector<std::string> told;             // to the things of the room, in this order

class a_room_remembers : public a_room {
protected:
    // Items that a layout brings along, so that a return to the room finds them again.
    void lay_out(std::vector<json> placements) {
        // What a placement already says is kept. The things appear when the room is next opened,
        // since this changes nothing but the layout.
        for (json& placement : placements) {
            placement.emplace("layer", "floor");
            placement.emplace("id", "test_thing");
            layout.room_items_def.push_back(placement);
        }
    }
    void write_state(const json& items) {
        // Leaving first matters: it writes the room's own state, which would otherwise replace
        // this file. `told` is emptied before the opening, which is when the calls are replayed.
        leave();
        utils::saveTable({{"items", items}}, layout.room_name);
        told.clear();
        open();
    }
};

// The kinds of the rooms have their drawings; the tests' own are installed.
void add_test_thing_functions(room_item& item) {
    auto& shape = item.add_item<engine::rectangle>("shape", item, 30, 30);
    shape.anchor_y = 1;
    item.add_layer("inside");
    // Counts as opened only if no animation was asked for, so a test sees that a state is restored
    // at a stroke. The doors and `turn` do the same.
    item.open = [&item](bool on, bool no_anim) { item.is_opened = on && no_anim; };
    item.opened_doors.resize(3);
    item.open_door = [&item](int door, bool on, bool no_anim) { item.opened_doors.at(door) = on && no_anim; };
    item.turn = [&item](bool on, bool no_anim) { item.is_on = on && no_anim; };
    // The entry's parameters become the arguments; a number that is missing is 0, so "late" alone
    // gives "late0".
    item.replays["tell"] = replay::from([](std::string text, int n) { told.push_back(text + std::to_string(n)); });
}

// An entry as the file holds it. With a parent, x and y count within that holder instead of the
// room.
json at(float x, float y, const char* parent = nullptr) {
    json position = {{"x", x}, {"y", y}};
    if (parent) position["parent_idx"] = parent;
    return {{"id", "test_thing"}, {"position", position}};
}

const json box = {{"is_container", true}, {"is_moveable", true}, {"skip_size_check", true}};
const json opening = {{"insert_bounds", {{"xMin", -20}, {"xMax", 20}}}};

class room_state_file : public a_room_remembers {
protected:
    room_state_file() {
        // Must be there before the room is opened again, because the things of the layout get
        // their shape and functions from it.
        installers("test_room")["add_test_thing_functions"] = add_test_thing_functions;
        lay_out({{{"name", "box"}, {"x", 300}, {"y", 60}, {"properties", box}, {"controls", opening}},
                 {{"name", "tray"}, {"x", 500}, {"y", 60}, {"properties", box}, {"controls", opening}},
                 {{"name", "cup"}, {"x", 450}, {"y", 60}, {"properties", {{"is_moveable", true}}}},
                 {{"name", "lamp"}, {"x", 550}, {"y", 60}}});
        come_back();
        errors.clear();  // no table has their kind, which is told once
    }
    // The thing must exist; where that is in doubt, the tests ask `room().find` first.
    room_item& item(const char* name) { return *room().find(name); }
};

TEST_F(room_state_file, keeps_what_was_moved) {
    carry(item("cup"), 520, 100);
    run(1000);
    come_back();
    EXPECT_NEAR(item("cup").x, 520, 1.5);
    EXPECT_NEAR(item("cup").y, 100, 0.1);
    EXPECT_EQ(item("cup").parent()->name, "floor");
}

TEST_F(room_state_file, has_what_was_put_down_last_in_front_at_every_visit) {
    for (int visit = 1; visit <= 6; ++visit) {
        // Takes turns: cup, box, tray and again. With four things on the floor, counted from 0,
        // place 3 is the one in front.
        const char* last = visit % 3 == 0 ? "tray" : visit % 3 == 1 ? "cup" : "box";
        carry(item(last), 300.0f + 100 * float(visit % 3), 90 + 5 * float(visit));
        run(1000);
        come_back();
        EXPECT_EQ(item(last).pos, 3) << visit;
    }
}

TEST_F(room_state_file, is_written_ten_seconds_after_a_change) {
    // Lets the writing of earlier changes pass, so that the next one starts its own ten seconds.
    run(11'000);
    carry(item("cup"), 520, 100);
    run(11'000);
    engine::files::finish_writing();
    // Read straight from the disk while the room is still open, so leaving it can't be what wrote
    // the file.
    const json file = json::parse(std::ifstream(folder / layout.room_name));
    EXPECT_NEAR(file["items"]["cup"]["position"]["x"].get<float>(), 520, 1.5);
}

TEST_F(room_state_file, restores_whatever_the_order_of_its_keys) {
    // "a_…" sorts before "box", which is in "tray"; so the cup comes before both of its holders.
    write_state({{"a_cup", at(2, 0, "box")}, {"box", at(1, 0, "tray")}, {"tray", at(510, 70)},
                 {"lamp", {{"func", "open"}, {"param", {true, true}}}}});
    // Has to stop the test here, as `item` would follow a null pointer. The layout knows no
    // "a_cup"; it is made from the id in its entry.
    ASSERT_TRUE(room().find("a_cup"));
    EXPECT_EQ(item("a_cup").parent_idx, "box");
    EXPECT_EQ(item("box").parent_idx, "tray");
    EXPECT_NEAR(item("tray").x, 510, 0.1);
    EXPECT_EQ(item("lamp").is_opened, true);
    EXPECT_TRUE(item("tray").items.contains("box"));
    EXPECT_FALSE(room().items.contains("box"));
}

TEST_F(room_state_file, replays_late_entries_last) {
    // "cup" comes before "lamp" in the file, yet `restore_last` puts its call behind.
    write_state({{"cup", {{"func", "tell"}, {"param", "late"}, {"restore_last", true}}},
                 {"lamp", {{"func", "tell"}, {"param", {"soon", 2}}}}});
    EXPECT_EQ(told, (std::vector<std::string>{"soon2", "late0"}));
}

TEST_F(room_state_file, keeps_place_calls_and_values_side_by_side) {
    room_item& cup = item("cup");
    cup.remember("tell", "before", 1);
    cup.remember("turn", true);
    cup.save_param("sips", 3);
    carry(cup, 520, 100);
    run(1000);
    // A call of the same name replaces the earlier one, so "before1" is never told again; "turn"
    // and the place stay as they are.
    cup.remember("tell", "after", 2);
    cup.save_param("sips", 4);
    // One value for each door, from the first to the third.
    item("lamp").remember("open", json{true, false, true});

    // The second round shows that restoring and writing again changes nothing.
    for (int visit = 1; visit <= 2; ++visit) {
        told.clear();
        come_back();
        EXPECT_NEAR(item("cup").x, 520, 1.5) << visit;
        EXPECT_TRUE(item("cup").is_on) << visit;
        EXPECT_EQ(item("cup").saved_param("sips", 0), 4) << visit;
        // Saved as a number but asked for as a string, so the default comes back.
        EXPECT_EQ(item("cup").saved_param("sips", std::string("none")), "none") << "a file may hold anything";
        EXPECT_EQ(told, std::vector<std::string>{"after2"}) << visit;
        EXPECT_EQ(item("lamp").opened_doors, (std::vector<bool>{true, false, true})) << visit;
        EXPECT_EQ(item("lamp").x, 550) << visit;
    }
    told.clear();
    // A copy, because the item's own placement goes with it in the next step.
    const item_placement placement = item("cup").params;
    room().destroy_and_remove_item(item("cup"));
    EXPECT_TRUE(room().add_item(placement)->is_on) << "decorating makes things anew";
    EXPECT_EQ(told, std::vector<std::string>{"after2"});

    // Takes away this one call; "turn" is still replayed.
    item("cup").forget_call("tell");
    told.clear();
    come_back();
    EXPECT_TRUE(item("cup").is_on);
    EXPECT_EQ(told, std::vector<std::string>());

    item("cup").remember("destroy");
    EXPECT_EQ(std::exchange(errors, {}).size(), 1u) << "not among its replays";
}

TEST_F(room_state_file, lets_fall_what_has_lost_its_holder) {
    json lost = at(3, -4, "shelf");
    // 3 and -4 mean nothing without the shelf, so the place in the room counts. It is above the
    // floor, and the cup falls from there.
    lost["position"].update({{"room_x", 700}, {"room_y", -60}});
    write_state({{"cup", lost}});
    EXPECT_NEAR(item("cup").x, 700, 1);
    EXPECT_GT(item("cup").y, 0) << "on the floor";
    EXPECT_FALSE(room().get_state("cup")["position"].contains("parent_idx"));
}

TEST_F(room_state_file, survives_nonsense) {
    const json cases[] = {
        {{"cup", 7}},
        {{"cup", json::array({1, 2})}},
        {{"cup", {{"position", "here"}}}},
        {{"cup", {{"position", {{"x", "far"}, {"y", nullptr}}}, {"func", 3}}}},
        {{"cup", at(-50, 60)}},  // outside, in nothing
        {{"lamp", {{"func", "destroy"}, {"param", {}}}}},
        {{"lamp", {{"func", "open"}, {"param", {"yes", {{"a", 1}}}}}}},
        {{"box", at(0, 0, "tray")}, {"tray", at(0, 0, "box")}},  // in each other
        {{"box", at(0, 0, "box")}},
        {{"nobody", {{"id", "no_such_kind"}, {"position", {{"x", 5}, {"y", 5}}}}}},
        {{"character_4", {{"char_table", "x"}}}},
        {{"cup", {{"position", {{"x", 450}, {"y", 60}, {"xScale", 1e30}, {"yScale", 0}, {"r", 1e300}, {"pos", -1e18}}}}}},
        {{"cup", {{"id", "cup"}, {"def", "../../etc"}, {"position", {{"x", 450}, {"y", 60}}}}}},
    };
    for (const json& items : cases) {
        write_state(items);
        // Whatever the entry says, each thing must be where the layout has it: the cup at 450, the
        // box at 300 and in nothing.
        EXPECT_NEAR(item("cup").x, 450, 1) << items;
        EXPECT_EQ(item("cup").y_scale, 1) << items;
        EXPECT_NEAR(item("box").x, 300, 1) << items;
        EXPECT_TRUE(item("box").parent_idx.empty()) << items;
        EXPECT_FALSE(item("lamp").is_opened) << items;
        EXPECT_FALSE(room().find("nobody")) << items;
    }
    // Nonsense in a file is passed over silently, in all of the cases.
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(room_state_file, that_is_broken_is_set_aside_for_its_copy) {
    carry(item("cup"), 520, 100);
    run(1000);
    leave();
    // Cut off in the middle, after leaving has written a good state. The place 520 can therefore
    // come only from the copy.
    engine::files::write(engine::files::folder::documents, layout.room_name, "{\"items\": {");
    open();
    EXPECT_NEAR(item("cup").x, 520, 1.5);
    EXPECT_TRUE(std::filesystem::exists(folder / (layout.room_name + ".damaged")));
}

TEST_F(room_state_file, ignores_decorating_and_equal_entries) {
    // Once saved, the state counts as unchanged, so what the next steps do to `changed()` can be
    // seen.
    room().save_state();
    const json entry = room().get_state("cup");
    room().set_state("cup", entry);
    EXPECT_FALSE(room().state.changed());
    // While this lives, a new entry doesn't mark the state as changed, unless the third argument
    // insists.
    const unnoted decorating;
    room().set_state("cup", {{"func", "x"}});
    EXPECT_FALSE(room().state.changed());
    room().set_state("cup", {{"func", "x"}}, true);
    EXPECT_TRUE(room().state.changed());
}

TEST_F(room_state_file, forgets_everything_for_the_broom) {
    carry(item("cup"), 520, 100);
    run(1000);
    const json moved = room().get_state("cup");
    wrapper->clean_room();
    run(50);
    const float covered = wrapper->item("loading")->alpha;
    EXPECT_TRUE(covered > 0 && covered < 1) << "the loading picture fades in: " << covered;
    // An entry that arrives during the cleaning must be forgotten as well, or the cup would turn
    // up at 520 instead of 450.
    room().set_state("cup", moved);              // it has just come to lie there
    run(200);
    EXPECT_NEAR(item("cup").x, 450, 1);
    EXPECT_TRUE(item("cup").enabled);
}

}  // namespace
