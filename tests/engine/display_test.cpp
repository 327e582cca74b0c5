/*
 * Tests the tree of display objects: how bounds and points pass through moved, turned and scaled
 * groups, how children are ordered and change groups, and what happens when objects vanish during
 * callbacks. Most tests build on the stage of the stepping fixture and compare with numbers worked
 * out by hand. Errors that the engine reports are counted through a listener. The last tests use
 * single shapes and need no stage.
 */
#include "engine/display/display_object.hpp"

#include <cmath>
#include <numbers>

#include "engine/display/picture.hpp"
#include "engine/display/shapes.hpp"
#include "engine/events.hpp"
#include "engine/guard.hpp"
#include "engine/timers.hpp"
#include "engine/transitions.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

void expect_box(const box& seen, const box& expected, float within = 0.01f) {
    EXPECT_NEAR(seen.x_min, expected.x_min, within);
    EXPECT_NEAR(seen.y_min, expected.y_min, within);
    EXPECT_NEAR(seen.x_max, expected.x_max, within);
    EXPECT_NEAR(seen.y_max, expected.y_max, within);
}

// Returns the object itself, so that it can be placed in the expression that creates it.
template <class T>
T& at(T& object, float x, float y) {
    object.x = x, object.y = y;
    return object;
}

class a_tree : public stepping {
protected:
    // The listener holds this fixture's address and must be gone before the fixture is.
    ~a_tree() override { set_error_listener({}); }
    int errors = 0;
    void count_errors() { set_error_listener([this](auto&) { ++errors; return true; }); }
};

TEST_F(a_tree, measures_through_turned_and_mirrored_groups) {
    group& outer = at(create<group>(), 100, 50);
    outer.rotation = 90;
    group& inner = at(outer.add<group>(), 10, 20);
    inner.x_scale = -2;
    rectangle& one = at(inner.add<rectangle>(10, 4), 5, 0);

    // It spans x 0 to 10 and y -2 to 2 in `inner`, -10 to 10 and 18 to 22 in `outer`; a quarter turn: (x, y) to (-y, x).
    expect_box(inner.bounds(), {0, -2, 10, 2});
    expect_box(outer.bounds(), {-10, 18, 10, 22});
    expect_box(one.content_bounds(), {78, 40, 82, 60});
    // The point (5, 0) of the rectangle is (10, 0) in `inner` and (-10, 20) in `outer`; the
    // quarter turn makes it (-20, -10), and adding (100, 50) gives (80, 40).
    EXPECT_NEAR(one.to_content({5, 0}).y, 40, 0.01);
    EXPECT_NEAR(one.to_local({80, 40}).x, 5, 0.01);

    // What is turned back is measured as it is seen, not by a box of a box.
    outer.rotation = 45, inner.rotation = -45, inner.x_scale = 1;
    // The two turns cancel out, so the width is the rectangle's 10. Measured by boxes, 10 by 4
    // would first become 9.9 by 9.9 and then 14 wide.
    EXPECT_NEAR(outer.content_bounds().width(), 10, 0.01);
}

// A staircase of 200 groups, each turned by a quarter, each second one mirrored, with a rectangle in each.
TEST_F(a_tree, of_200_nested_objects_keeps_its_bounds) {
    group* deepest = &at(create<group>(), 0, 0);
    box expected = nowhere;
    double x = 0, y = 0, a = 1, b = 0, c = 0, d = 1;  // by hand: x' = a x + c y + x
    for (int i = 0; i < 200; ++i) {
        group& next = at(deepest->add<group>(), 3, 1);
        next.rotation = 90;
        if (i % 2) next.x_scale = -1;
        next.add<rectangle>(2, 6);
        deepest = &next;

        // The new group's offset (3, 1) is measured along the axes of its parent, so the position
        // must be moved on before the axes are turned.
        x += a * 3 + c, y += b * 3 + d;
        const double mirrored = i % 2 ? -1 : 1, old_a = a, old_b = b;
        a = c * mirrored, b = d * mirrored, c = -old_a, d = -old_b;  // the own x axis now points down
        // The rectangle reaches 1 along its own x axis and 3 along its y axis. In the first group
        // the axes are (0, 1) and (-1, 0), so the box is 3 to each side and 1 up and down: from
        // (0, 0) to (6, 2).
        const double half_width = std::abs(a) + 3 * std::abs(c), half_height = std::abs(b) + 3 * std::abs(d);
        expected.include({float(x - half_width), float(y - half_height)});
        expected.include({float(x + half_width), float(y + half_height)});
    }
    expect_box(stage().content_bounds(), expected, 0.05f);
}

TEST_F(a_tree, keeps_an_object_in_place_when_it_changes_its_group) {
    group& mirrored = at(create<group>(), 40, 10);
    mirrored.x_scale = -1, mirrored.rotation = 30;
    group& turned = at(create<group>(), -7, 3);
    // Both scales are the same here and -1 in the other group, so no skewing arises that rotation
    // and scales of the hero could not express.
    turned.rotation = 200, turned.x_scale = turned.y_scale = 2;
    rectangle& hero = at(mirrored.add<rectangle>(10, 30), 12, 5);
    hero.rotation = 400, hero.x_scale = 0.5f;

    // A corner shows wrong turns and scales too, which the middle would hide.
    const auto corner = [&] { return hero.to_content({5, -15}); };
    const point before = corner();
    turned.insert_in_place(hero);
    EXPECT_EQ(hero.parent(), &turned);
    EXPECT_NEAR(corner().x, before.x, 0.001);
    EXPECT_NEAR(corner().y, before.y, 0.001);
    // Going from a mirrored group to one that isn't, the hero must be mirrored itself; this has to
    // land in x_scale.
    EXPECT_GT(hero.y_scale, 0);
    mirrored.insert_in_place(hero);
    // The whole turn survives the way there and back: 400 does not become 40.
    EXPECT_NEAR(hero.rotation, 400, 0.01);
    EXPECT_NEAR(hero.x_scale, 0.5, 0.001);
}

TEST_F(a_tree, orders_and_refuses_insertions) {
    count_errors();
    group& top = create<group>();
    group &a = top.add<group>(), &b = top.add<group>(), &c = top.add<group>();
    const auto order = [&] {
        std::string names;
        for (auto& child : top.children()) names += child.get() == &a ? 'a' : child.get() == &b ? 'b' : 'c';
        return names;
    };
    // Without a second argument the child goes to the end, that is, on top; with one it goes
    // directly before that sibling.
    top.insert(a);
    EXPECT_EQ(order(), "bca");
    top.insert(a, &c);
    EXPECT_EQ(order(), "bac");
    top.insert(b, &c);
    EXPECT_EQ(order(), "abc");
    c.to_back();
    EXPECT_EQ(order(), "cab");
    // Inserting a child before itself changes nothing and is no error.
    top.insert(b, &b);
    EXPECT_EQ(order(), "cab");
    EXPECT_EQ(errors, 0);

    // A group can go neither into its own child nor into itself, as the tree would become a ring.
    // Each attempt is one error.
    a.insert(top);
    a.insert(a);
    EXPECT_EQ(errors, 2);
    b.remove();
    // A removed object is refused as well, and the order stays as it is.
    top.insert(b);
    EXPECT_EQ(errors, 3);
    EXPECT_EQ(order(), "ca");
}

TEST_F(a_tree, clips_and_places_by_its_drawn_bounds) {
    group& window = at(create<group>(), 100, 100);
    window.clip_size = {40, 20};
    window.add<rectangle>(500, 500);
    // The clip lies around the group's own position: 20 to each side and 10 up and down, however
    // large the child.
    expect_box(window.content_bounds(), {80, 90, 120, 110});

    group& closet = at(create<group>(), 100, 100);
    closet.anchor_children = {0.5f, 1};
    closet.set_scale(2);
    at(closet.add<rectangle>(20, 10), 300, 0).visible = false;  // hidden ones count
    closet.add<rectangle>(20, 10);
    // The children span -10 to 310 and -5 to 5. The anchor puts the middle of the lower side at
    // (100, 100); at twice the size that is 320 to each side and 20 upwards.
    expect_box(closet.content_bounds(), {-220, 80, 420, 100});
}

// An object takes itself, its parent or its neighbour away from each kind of callback; what is gone stays silent.
TEST_F(a_tree, lets_its_objects_remove_each_other_in_their_callbacks) {
    count_errors();  // the neighbour may be asked for once more, when it is gone
    enum class victim { itself, parent, neighbour };
    using start = std::function<void(display_object&, std::function<void()>)>;
    const start kinds[] = {
        [](auto& o, auto act) { start_timer(o, 0, act, 0); },
        [](auto& o, auto act) { start_transition(o, {.x = 5.f, .time = 1000, .on_step = act}); },
        [](auto& o, auto act) { start_transition(o, {.x = 5.f, .time = 0, .on_complete = act}); },
        [](auto& o, auto act) { events::each_frame(o, events::moment::enter_frame, act); },
        [](auto& o, auto act) { events::listen(o, "ping", [act](auto&) { act(); }); },
        [](auto& o, auto act) { o.touch = [act](auto&) { return act(), false; }; },
    };
    // Each kind meets each victim on a fresh pair of objects. One touch, one step and one "ping"
    // follow in every round, so the same lines set off whichever kind was started.
    for (const start& begin : kinds) {
        for (const victim whom : {victim::itself, victim::parent, victim::neighbour}) {
            group& parent = create<group>();
            ref<rectangle> one = parent.add<rectangle>(50, 50), other = parent.add<rectangle>(50, 50);
            std::string calls;
            // The upper one gets touches first, the lower one all else.
            const bool touched = &begin == &kinds[5];
            // The long string belongs to the callback itself. Reading it again after the removal
            // shows that the callback outlives its object while it runs; "xx" means that both
            // reads went well.
            begin(touched ? *other : *one, [=, &calls, kept = std::string(50, 'x')] {
                calls += kept[0];
                display_object &self = touched ? *other : *one, &neighbour = touched ? *one : *other;
                if (whom == victim::itself) self.remove();
                if (whom == victim::parent) self.parent()->remove();
                if (whom == victim::neighbour) neighbour.remove();
                calls += kept[1];
            });
            begin(touched ? *one : *other, [&] { calls += 'o'; });
            touch::finger(touch_phase::began, 1, 0, 0);
            step();
            events::dispatch({"ping"});
            EXPECT_EQ(calls.substr(0, 2), "xx");
            // The neighbour is heard only where the object removed itself; in the other two cases
            // it is gone before its turn.
            EXPECT_EQ(calls.find('o') != calls.npos, whom == victim::itself) << "neighbour of a removed " << int(whom);
            EXPECT_EQ(static_cast<bool>(one) + static_cast<bool>(other), whom == victim::parent ? 0 : 1);
            touch::cancel_all();
            // The callbacks refer to calls, which ends with this round, so all objects must be
            // gone before the next one.
            stage().remove_children();
            empty_graveyard();
        }
    }
}

TEST_F(a_tree, cancels_transitions_while_everything_is_whole) {
    group& row = create<group>();
    group& hands = create<group>();
    ref<rectangle> hero = row.add<rectangle>(10, 10);
    // The callback moves the hero out of a group that is just being removed. It must run before
    // the children are dropped; then `hands` keeps the hero alive.
    start_transition(row, {.x = 5.f, .on_cancel = [&] { hands.insert(*hero); }});
    row.remove();
    ASSERT_TRUE(hero);
    EXPECT_EQ(hero->parent(), &hands);
}

TEST(a_shape, is_hit_inside_its_outline_or_on_its_stroke) {
    polygon corner({{0, 0}, {10, 0}, {0, 10}});
    EXPECT_TRUE(corner.hit({2, 2}));
    // (8, 8) lies in the box around the triangle, but beyond its long side, where x + y is 10.
    EXPECT_FALSE(corner.hit({8, 8}));
    polyline line({{0, 0}, {10, 0}});
    line.stroke_width = 4;
    // A stroke of 4 reaches 2 to each side of the line.
    EXPECT_TRUE(line.hit({5, 1.9f}));
    EXPECT_FALSE(line.hit({5, 2.1f}));
    EXPECT_FALSE(line.hit({13, 0}));
    circle round(10);
    EXPECT_FALSE(round.hit({8, 8}));
    EXPECT_NEAR(round.width(), 20, 0.01);
    // A radius of 50 is larger than the rectangle allows, yet must not make it larger.
    EXPECT_NEAR(rounded_rectangle(30, 20, 50).height(), 20, 0.01);
}

TEST(a_picture, keeps_its_place_when_its_anchor_moves) {
    rectangle one(20, 10);
    one.rotation = 90;
    one.move_anchor(0, 0.5f);
    // The new anchor is the middle of the left side, 10 to the left of the old one. After a
    // quarter turn clockwise this is 10 upwards, so y becomes -10 while the box stays.
    EXPECT_NEAR(one.x, 0, 0.001);
    EXPECT_NEAR(one.y, -10, 0.001);
    expect_box(one.content_bounds(), {-5, -10, 5, 10});
}

}  // namespace
