/*
 * Checks how the hall's Christmas tree picks a spot for a decoration, and how the whole tree
 * behaves under a finger, over time and across visits. The table of cases calls the choosing
 * function alone; the other tests play with a tree placed in a test room. Touches go through its
 * box, decorations and gifts, and the outcome is read from its parts and from its saved record.
 * come_back() sets the room up again from the layout, so what holds after it was kept. Decorations
 * can be moved only while the box is open, and run() must give each animation its time.
 */
#include "game/items/hall/xmas_spots.hpp"
#include "game/items/load.hpp"
#include "game/rooms/in_reach.hpp"
#include "tests/game/rooms/room_fixture.hpp"

using namespace hall;

namespace {

TEST(a_decoration_let_go, falls_to_a_spot_near_it) {
    // Points count from the foot of the tree, with negative y upwards, and 0 means no spot.
    // Outside the tree a taken spot must be nearer than a free one: {60, -60} gets spot 4 while it
    // is free, but once it is taken only {50, -60} still does.
    struct {
        engine::point drop;
        bool inside;
        std::vector<int> taken;
        int spot;
    } cases[] = {
        {{10, -50}, true, {}, 2},
        {{0, -40}, true, {1, 2}, 1},                            // replaces what it is dropped on …
        {{-2, -60}, true, {1, 2}, 5},                           // … but rather takes a free one
        {{-5, -98}, true, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11}, 8},  // nothing is free
        {{60, -60}, false, {}, 4},
        {{80, -60}, false, {}, 0},                              // over 30 points from it
        {{50, -60}, false, {4}, 4},
        {{60, -60}, false, {4}, 0},                             // over 15 from a taken one
    };
    for (const auto& c : cases) {
        auto taken = [&](int spot) { return std::ranges::count(c.taken, spot) > 0; };
        EXPECT_EQ(choose_xmas_spot(c.drop, c.inside, taken), c.spot) << c.drop.x << ", " << c.drop.y;
    }
}

class a_christmas_tree : public a_room {
protected:
    a_christmas_tree() {
        // The items are loaded before the room is set up with the tree added to its layout.
        items::load();
        layout.room_items_def.push_back(
            json{{"name", "xmas_tree"}, {"id", "xmas_tree"}, {"def", "hall"}, {"layer", "floor"},
                 {"x", 300}, {"y", 60}});
        come_back();
    }

    room_item& tree() { return *room().find("xmas_tree"); }
    engine::display_object& part(const std::string& name) { return *tree().item(name); }
    // Returned by value, so a record kept from before doesn't change along with the tree.
    json record() { return tree().save_params; }

    void tap(const std::string& name) {
        const engine::point at = part(name).content_bounds().centre();
        finger(touch_phase::began, at);
        finger(touch_phase::ended, at);
    }
    void drag(engine::point from, engine::point to) {  // from the foot of the tree
        // Both ends are converted before the first touch, so nothing the drag sets off can shift
        // its target.
        const engine::point start = tree().to_content(from), end = tree().to_content(to);
        finger(touch_phase::began, start);
        finger(touch_phase::moved, end);
        finger(touch_phase::ended, end);
        run(300);
    }
    void hang(int decoration, engine::point at) {
        // The decoration's place is read at each call, since it moves when the box opens; the box
        // must be open by then.
        auto& offered = part("decoration_" + std::to_string(decoration));
        drag({offered.x, offered.y}, at);
    }
    std::size_t hanging() { return tree().layer("decoration")->children().size(); }

    int gift() {
        // The first visible gift counts; 0 means there is none.
        for (int n = 1; n <= 9; ++n)
            if (part("gift_" + std::to_string(n)).visible) return n;
        return 0;
    }
    std::vector<room_item*> foods() {
        auto all = room().moveable_objects.all();
        std::erase_if(all, [](room_item* item) { return !item->is_food; });
        return all;
    }
};

TEST_F(a_christmas_tree, sends_its_decorations_out_of_the_box_and_takes_them_back) {
    // The place inside the box is noted before anything moves, to compare with after the way out
    // and back.
    const engine::point home{part("decoration_12").x, part("decoration_12").y};
    tap("box_closed");
    run(100);
    EXPECT_TRUE(part("box_opened").visible);
    tap("box_opened");  // too early
    run(3000);
    EXPECT_TRUE(part("box_opened").visible);
    EXPECT_EQ(part("decoration_12").alpha, 1);
    EXPECT_GT(part("decoration_12").x, home.x + 100);
    tap("box_opened");
    run(3000);
    EXPECT_TRUE(part("box_closed").visible);
    EXPECT_EQ(part("decoration_12").alpha, 0);
    EXPECT_NEAR(part("decoration_12").x, home.x, 0.1);
}

TEST_F(a_christmas_tree, keeps_what_was_hung_on_it) {
    tap("box_closed");
    run(3000);
    hang(1, {10, -50});
    hang(2, {12, -48});     // takes its place
    hang(3, {0, -160});
    hang(4, {150, -60});    // beside the tree
    hang(12, {0, -90});     // the lights
    // Of the five, the second replaced the first, the fourth missed the tree, and the lights
    // aren't in this layer: two remain.
    EXPECT_EQ(hanging(), 2u);
    EXPECT_EQ(part("lights").alpha, 1);
    // The key is the spot and the value the decoration: {12, -48} belongs to spot 2, where
    // decoration 2 now hangs.
    EXPECT_EQ(record().value("2", 0), 2);

    come_back();
    EXPECT_TRUE(part("box_closed").visible);
    EXPECT_EQ(hanging(), 2u);
    EXPECT_EQ(part("lights").alpha, 1);

    drag({14, -49}, {150, -60});
    EXPECT_EQ(hanging(), 2u) << "the box is closed";
    tap("box_closed");
    run(3000);
    drag({14, -49}, {150, -60});
    // Dragging from the lights takes them off; the record then says false for them, while an
    // emptied spot loses its key.
    drag({0, -110}, {150, -60});
    EXPECT_EQ(hanging(), 1u);
    EXPECT_EQ(part("lights").alpha, 0);
    EXPECT_FALSE(record().contains("2"));
    EXPECT_EQ(record()["lights"], false);
}

TEST_F(a_christmas_tree, has_another_gift_a_few_minutes_after_the_last) {
    const int first = gift();
    EXPECT_NE(first, 0);
    come_back();
    EXPECT_EQ(gift(), first);

    tap("gift_" + std::to_string(first));
    run(1500);
    ASSERT_EQ(foods().size(), 1u);
    EXPECT_GT(seen(*foods()[0]).y, seen(tree()).y);
    // The record holds a moment in seconds of the calendar, so the difference is the wait that is
    // left.
    const auto wait = record()["next_gift_time"].get<std::int64_t>() - engine::clock::calendar();
    EXPECT_TRUE(wait > 110 && wait <= 240) << wait;

    come_back();
    EXPECT_EQ(foods().size(), 1u);
    EXPECT_EQ(gift(), 0);
    // run() takes milliseconds and moves the calendar too: a wait of 120 becomes 121,000, one
    // second past the moment.
    run(double(wait) * 1000 + 1000);
    come_back();
    EXPECT_NE(gift(), 0);
    EXPECT_NE(gift(), first);
    tree().post_create_next_frame();
    const engine::box fresh = part("gift_" + std::to_string(gift())).content_bounds();
    EXPECT_LT(hidden_part(fresh, foods()[0]->content_bounds()), 0.2f) << "by the last one's sweets";
}

TEST_F(a_christmas_tree, has_things_make_room_for_a_new_gift_once) {
    const engine::box fresh = part("gift_" + std::to_string(gift())).content_bounds();
    // The foot is taken one point below the gift's lower edge and turned into room coordinates, in
    // which the things are placed.
    const engine::point foot = room().to_local({fresh.centre().x, fresh.y_max + 1});
    std::vector<room_item*> things = {
        &put({{"name", "bag"},
              {"x", foot.x + 45},
              {"y", foot.y},
              {"properties", {{"is_moveable", true}, {"is_container", true}, {"drop_check", true}}},
              {"controls", {{"insert_bounds", {{"xMin", -20}, {"xMax", 20}}}}}},
             40, 60)};
    // The toys stand at most 12 points from the foot, so they crowd the gift and each other.
    for (float x : {0, 12, -8, 4})
        things.push_back(&thing(("toy" + std::to_string(int(x))).c_str(), foot.x + x, foot.y, 30, 30));
    tree().post_create_next_frame();
    std::vector<engine::box> places;
    for (const room_item* one : things) {
        const engine::box drawn = one->content_bounds();
        EXPECT_EQ(one->parent(), room().layer("floor")) << one->idx;
        EXPECT_LT(hidden_part(fresh, drawn), 0.2f) << one->idx;
        // Each thing is compared with those placed before it, which covers every pair once.
        for (const engine::box& other : places) EXPECT_LT(hidden_part(drawn, other), 0.2f) << one->idx;
        places.push_back(drawn);
    }
    tree().post_create_next_frame();
    // A second call has to leave all of them exactly where the first put them.
    for (std::size_t i = 0; i < things.size(); ++i) EXPECT_EQ(things[i]->content_bounds(), places[i]) << things[i]->idx;
}

TEST_F(a_christmas_tree, clears_its_place) {
    room_item& ball = thing("ball", 300, 50);
    ball.let_go();
    run(1000);
    // y is set back after the fall, so the ball surely starts behind the tree, which stands at 60,
    // and has to end up before it.
    ball.y = 50;
    tree().post_create_next_frame();
    EXPECT_GT(ball.y, tree().y);
}

TEST_F(a_christmas_tree, stands_in_the_hall_while_its_season_lasts) {
    for (bool on : {true, false}) {
        tavrin_settings.item_packs["christmas"] = on;
        const room_layout hall = room_layout::of("hall");
        // The flag doubles as the expected count: in season the tree is placed once and not listed
        // as out of season, otherwise the reverse.
        EXPECT_EQ(std::ranges::count(hall.room_items_def, "xmas_tree", &item_placement::name), on);
        EXPECT_EQ(std::ranges::count(hall.out_of_season, "xmas_tree"), !on);
    }
}

TEST_F(a_christmas_tree, is_no_dirt_to_the_magic_broom) {
    tap("box_closed");
    run(1000);
    hang(2, {10, -50});
    const json before = record();
    // Without a decoration in the record, finding it unchanged would prove nothing.
    ASSERT_EQ(before.value("2", 0), 2);
    wrapper->clean_room();
    run(1000);
    EXPECT_EQ(record(), before);
    come_back();
    EXPECT_EQ(record(), before);
}

TEST_F(a_christmas_tree, comes_back_next_season_as_it_was) {
    room().floor_probe();
    tap("box_closed");
    run(1000);
    hang(2, {10, -50});
    const json before = record();
    // The placement is set aside and the tree named as out of season. The broom then runs in a
    // room without the tree and must not wipe its record.
    const auto with_tree = std::exchange(layout.room_items_def, {});
    layout.out_of_season = {"xmas_tree"};
    come_back();
    EXPECT_EQ(room().find("xmas_tree"), nullptr);
    wrapper->clean_room();
    run(1000);
    layout.room_items_def = with_tree;
    come_back();
    EXPECT_EQ(record(), before);
}

}  // namespace
