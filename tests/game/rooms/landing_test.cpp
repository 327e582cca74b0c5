/*
 * Lets go of things all over a room and checks where they come to rest, what takes them in and
 * what is drawn in front. Tables serve both as holders and as obstacles. Most cases carry a thing
 * and run the clock until it has landed; others ask insert_item or the floor check directly.
 */
#include "game/rooms/drop_search.hpp"
#include "room_fixture.hpp"

namespace {

// Offsets from the table's foot. For a table at y 60, things are caught between -40 and 30, and
// the legs block the floor from 50 to 65.
const json table_top = {{"insert_bounds", {{"xMin", -50}, {"xMax", 50}}},
                        {"snap_bounds", {{"xMin", -50}, {"xMax", 50}, {"yMin", -100}, {"yMax", -30}}},
                        {"obstacle_bounds", {{"xMin", -50}, {"xMax", 50}, {"yMin", -10}, {"yMax", 5}}}};

class landing_things : public a_room {
protected:
    room_item& table(const char* name, float x, float y, json properties = json::object()) {
        json all = {{"is_container", true}, {"drop_check", true}, {"is_obstacle", true}};
        // The given properties are laid over the usual ones, so a test can add to them or replace
        // them.
        all.update(properties);
        room_item& made =
            put({{"name", name}, {"x", x}, {"y", y}, {"properties", all}, {"controls", table_top}}, 100, 40);
        // The inside layer is raised by the table's height, so y 0 in it is the table top.
        made.layer("inside")->y = -40;
        return made;
    }
};

TEST_F(landing_things, fall_with_two_bounces) {
    room_item& ball = thing("ball", 300, 15);
    std::vector<float> touched;
    ball.drop_sound.names = {"bounce"};
    ball.on_drop_reached = [&](float volume) { touched.push_back(volume); };
    finger(touch_phase::began, ball.content_bounds().centre());
    // The ball is lifted by 100, a fall of about 455 ms: after 440 it is still on its way, after
    // 490 it lies.
    const engine::point up{ball.content_bounds().centre().x, ball.content_bounds().centre().y - 100};
    finger(touch_phase::moved, up);
    finger(touch_phase::ended, up);
    EXPECT_TRUE(ball.dropping);
    run(440);
    EXPECT_TRUE(ball.dropping);
    run(50);
    EXPECT_FALSE(ball.dropping);
    EXPECT_EQ(ball.parent()->name, "floor");
    EXPECT_GE(touched.size(), 2u);
    // The first touch is at full volume.
    EXPECT_EQ(touched[0], 1);
}

TEST_F(landing_things, come_to_where_a_child_expects_them) {
    // Rest places count from the holder: let go at 310 over a table at 300, the cup lies at 10, 0.
    // At y 55 it would stand among the legs, which reach down to 65, so it comes forward to 65. On
    // the wall it falls to 15, where the floor begins.
    table("table", 300, 60);
    struct {
        const char* what;
        float x, y;                        // let go here
        const char* holder;
        float rest_x, rest_y;
    } cases[] = {
        {"over the table: onto it", 310, -60, "table", 10, 0},
        {"behind its legs: in front of it", 310, 55, "", 310, 65},
        {"in front of it: there", 310, 100, "", 310, 100},
        {"beside it: on the floor", 420, 90, "", 420, 90},
        {"on the wall: at the foot of the wall", 420, -60, "", 420, 15},
        {"beyond the room's end: inside it", 20, 60, "", 30.2f, 60},
    };
    for (const auto& c : cases) {
        room_item& cup = thing("cup", 500, 120, 20, 20);
        carry(cup, c.x, c.y);
        run(2000);
        EXPECT_EQ(cup.parent_idx, c.holder) << c.what;
        EXPECT_NEAR(cup.x, c.rest_x, 1.5) << c.what;
        EXPECT_NEAR(cup.y, c.rest_y, 0.5) << c.what;
        // The cup is taken away so that the next case finds the table empty.
        room().destroy_and_remove_item(cup);
    }
}

TEST_F(landing_things, are_seen_beside_larger_ones_that_were_carried_there) {
    // The cup is put down at y 40, farther back than the crate at 60, which would hide it if depth
    // alone decided the order.
    room_item &crate = thing("crate", 300, 60, 80, 80), &cup = thing("cup", 500, 120, 20, 20);
    carry(cup, 310, 40);
    run(2000);
    EXPECT_EQ(cup.x, 310);
    EXPECT_GT(room().layer("floor")->index_of(cup), room().layer("floor")->index_of(crate));
}

TEST_F(landing_things, never_lie_behind_the_next_cupboard_where_there_is_no_room_before_one) {
    const json cupboard = {{"drop_check", true}, {"is_obstacle", true}};
    const json lying = {{"is_moveable", true}, {"floor_rotate", true}};
    // The cupboards are 80 wide and 100 apart, which leaves a gap of 20 between them, and they
    // stand so far forward that there is no floor to lie on before them.
    room_item* cupboards[] = {&put({{"name", "left"}, {"x", 300}, {"y", 175}, {"properties", cupboard}}, 80, 170),
                              &put({{"name", "right"}, {"x", 400}, {"y", 175}, {"properties", cupboard}}, 80, 170)};
    for (const float x : {270, 300, 330, 370, 400, 430}) {
        room_item& pencil = put({{"name", "pencil"}, {"x", 600}, {"y", 120}, {"properties", lying}}, 10, 40);
        carry(pencil, x, 160);
        run(2000);
        // Measured after the landing, because the pencil may have been turned to lie flat.
        const engine::box at = pencil.content_bounds();
        for (const room_item* each : cupboards) {
            const engine::box before = each->content_bounds();
            // Overlaps become negative where the boxes are apart, so such a pair passes.
            const float across = std::min(at.x_max, before.x_max) - std::max(at.x_min, before.x_min);
            const float down = std::min(at.y_max, before.y_max) - std::max(at.y_min, before.y_min);
            // The pencil may be covered by more than half in one direction but not in both. The
            // 0.1 allows for rounding.
            EXPECT_TRUE(across <= at.width() / 2 || down <= at.height() / 2 + 0.1f) << "let go at " << x;
        }
        room().destroy_and_remove_item(pencil);
    }
}

TEST_F(landing_things, lie_in_front_of_what_a_table_holds_already) {
    room_item& deep = table("table", 300, 60);
    // The table gets a depth of 16, so that things let go at the same spot could be set down at
    // different depths.
    deep.control_data.set("insert_bounds", {{"xMin", -50}, {"xMax", 50}, {"yMin", -8}, {"yMax", 8}});
    const engine::group& top = *deep.layer("inside");
    room_item* below = nullptr;
    for (const char* name : {"plate", "apple", "cup", "spoon", "bowl"}) {
        room_item& next = thing(name, 500, 120, 20, 20);
        carry(next, 300, -60);
        run(2000);
        ASSERT_EQ(next.parent_idx, "table") << name;
        if (below) {
            // A higher index is drawn later, so each new thing must lie over the one put down
            // before it.
            EXPECT_GT(top.index_of(next), top.index_of(*below)) << name;
        }
        below = &next;
    }
}

TEST_F(landing_things, fit_or_are_refused) {
    room_item& shelf = put({{"name", "shelf"},
                            {"x", 300},
                            {"y", 60},
                            {"properties", {{"is_container", true}, {"drop_check", true}}},
                            {"controls", {{"insert_bounds", {{"xMin", -40}, {"xMax", 40}}}}}},
                           80, 40);
    // The shelf holds from -40 to 40: a width of 80 just fits and 81 does not. With check_only the
    // answer is given without moving anything.
    EXPECT_TRUE(shelf.insert_item(thing("fits", 300, 30, 80), insert_request{.check_only = true}));
    EXPECT_FALSE(shelf.insert_item(thing("too_wide", 300, 30, 81), insert_request{.check_only = true}));
    room_item& apple = thing("apple", 300, 30, 10);
    shelf.control_data.not_insertable_items = {"apple"};
    EXPECT_FALSE(shelf.insert_item(apple, insert_request{}));
    // A refusal must leave the apple without a holder, even when the insertion was meant in
    // earnest.
    EXPECT_TRUE(apple.parent_idx.empty());
}

TEST_F(landing_things, stay_outside_what_is_shut) {
    room_item& cupboard = table("cupboard", 300, 60);
    room_item& box = put({{"name", "box"},
                          {"x", 0},
                          {"y", 0},
                          {"default_parent", {{"idx", "cupboard"}, {"layer", "inside"}}},
                          {"properties", {{"is_container", true}, {"is_moveable", true}}},
                          {"controls", {{"insert_bounds", {{"xMin", -20}, {"xMax", 20}}}}}});
    ASSERT_EQ(box.parent_idx, "cupboard");
    room_item& cup = thing("cup", 300, 30, 10);
    // An empty value means that there is nothing to open, and does not stand in the way. One shut
    // holder is enough to refuse: the box itself, or the cupboard around it.
    struct {
        std::optional<bool> cupboard, box;
        bool takes;
    } cases[] = {{{}, {}, true}, {true, false, false}, {false, {}, false}, {false, true, false}, {true, true, true}};
    for (const auto& c : cases) {
        cupboard.is_opened = c.cupboard, box.is_opened = c.box;
        EXPECT_EQ(bool(box.insert_item(cup, insert_request{.check_only = true})), c.takes);
    }
    // The last case left the box open, so only the cupboard is shut now, and with no_anim that
    // must not matter.
    cupboard.is_opened = false;
    // As when the room is restored.
    EXPECT_TRUE(box.insert_item(cup, insert_request{.no_anim = true, .check_only = true}));
}

TEST_F(landing_things, never_go_into_themselves) {
    // Both tables are equally wide, so the size check is skipped; otherwise it could be the reason
    // for a refusal.
    room_item& one = table("one", 300, 60, {{"is_moveable", true}, {"skip_size_check", true}});
    room_item& two = table("two", 500, 60, {{"is_moveable", true}, {"skip_size_check", true}});
    EXPECT_TRUE(one.insert_item(two, insert_request{.no_anim = true}));
    // The second table is already in the first, so taking the first in would close a circle of
    // holders.
    EXPECT_FALSE(two.insert_item(one, insert_request{.no_anim = true}));
}

TEST_F(landing_things, find_free_floor) {
    table("table", 300, 60);
    // The table's legs take up x 250 to 350 and y 50 to 65, far from this point.
    EXPECT_TRUE(check_is_floor(room(), 600, 80));
    EXPECT_FALSE(check_is_floor(room(), 300, 52));   // behind the table's legs
    EXPECT_FALSE(check_is_floor(room(), 600, -50));  // on the wall
    EXPECT_FALSE(check_is_floor(room(), 3, 80));     // in the wall
}

TEST_F(landing_things, stand_in_the_order_of_their_depth) {
    room_item &far = thing("far", 300, 40), &near = thing("near", 310, 90), &last = thing("last", 320, 40);
    // Two things share y 40, so pos decides between them; the third, at 90, is in front of both
    // whatever its pos.
    last.pos = 100;
    room().reorder_items();
    const engine::group& floor = *room().layer("floor");
    EXPECT_LT(floor.index_of(far), floor.index_of(last));
    EXPECT_LT(floor.index_of(last), floor.index_of(near));
    // For this call the thing is ordered as if it stood at 120, in front of the one at 90.
    room().reorder_items("far", 120);
    EXPECT_GT(floor.index_of(far), floor.index_of(near));
}

}  // namespace
