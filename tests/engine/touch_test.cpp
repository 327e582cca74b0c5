/*
 * Sends made-up fingers at rectangles and compares the order in which their listeners hear of it,
 * written as a string of name and phase. The fixture's finger() reports one event and then steps,
 * as moves are only delivered with a step. Tests follow a touch from finding its object, through
 * focus, covers and handing on, to a second finger and cancelling. Focus and the several-finger
 * setting belong to touch itself and outlive a test, so the fixture's destructor resets them.
 */
#include "engine/touch.hpp"

#include "engine/display/picture.hpp"
#include "engine/held_touch.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

class a_touch : public stepping {
protected:
    ~a_touch() override {
        touch::cancel_all();
        touch::set_several_fingers(false);
    }

    // A rectangle that notes what it is told, as "a+" began, "a~" moved, "a-" ended, "ax" cancelled.
    rectangle& make(group& in, char name, bool takes = true, float x = 0, float width = 100) {
        rectangle& made = in.add<rectangle>(width, 100);
        made.x = x;
        listen(made, name, takes);
        return made;
    }
    void listen(display_object& object, char name, bool takes = true) {
        // Captures name and takes by value, as the listener outlives this call. The phase is the
        // index into the signs, so their order has to match the enum: began, moved, ended,
        // cancelled.
        object.touch = [=, this](const touch_event& e) {
            told += name;
            told += "+~-x"[static_cast<int>(e.phase)];
            last = e;
            return takes;
        };
    }
    void finger(touch_phase phase, float x, float y = 0, int number = 1) {
        touch::finger(phase, number, x, y);
        step();
    }
    static constexpr auto began = touch_phase::began, moved = touch_phase::moved, ended = touch_phase::ended;
    std::string told;
    touch_event last;
};

TEST_F(a_touch, falls_through_what_declines_and_what_cannot_be_seen) {
    group& room = create<group>();
    listen(room, 'r');
    make(room, 'a');
    make(room, 'b', false);
    make(room, 'c').visible = false;
    make(room, 'd').alpha = 0;
    make(room, 'e').touchable = false;
    make(room, 'f').x_scale = 0;
    make(room, 'g').mask = {.picture = "left_half.png"};
    finger(began, 4);
    // What was made last lies on top and is asked first. At x = 4 g's mask lets nothing through, c
    // to f are unseen or untouchable, b declines and a takes it, so the group r is not asked.
    EXPECT_EQ(told, "b+a+");
    finger(moved, -4);
    EXPECT_EQ(told, "b+a+g~");
    room.children()[6]->remove();

    told.clear();
    room.children()[0]->touch = {};  // its group answers for it
    // An invisible object can be hit all the same once it is hit_testable. The following moves go
    // to 1 and then 2 because a move to the same spot would not be reported.
    room.children()[2]->hit_testable = true;
    finger(moved, 1);
    EXPECT_EQ(told, "c~");
    room.children()[2]->touch = {};
    finger(moved, 2);
    EXPECT_EQ(told, "c~b~r~");
    finger(moved, 300);
    // At 300 no part of the group lies under the finger, so the group hears nothing either.
    EXPECT_EQ(told, "c~b~r~");
}

TEST_F(a_touch, finds_its_object_through_turned_and_clipped_groups) {
    group& turned = create<group>();
    turned.rotation = 90, turned.x_scale = -1, turned.x = 200;
    make(turned, 'a', true, 30, 20);
    // The part's centre, 30 along the group's x axis, is flipped to -30 and then turned by 90
    // degrees onto the y axis, which puts it at (200, -30). Without the flip it would be at (200,
    // 30), where the next move must miss.
    finger(began, 200, -30);
    EXPECT_EQ(told, "a+");
    finger(moved, 200, 30);
    EXPECT_EQ(told, "a+");
    // The clip reaches 5 to each side of the group's origin, while the part spans 20 to 40 along
    // x.
    turned.clip_size = {10, 10};
    finger(moved, 200, -30);
    EXPECT_EQ(told, "a+");
}

TEST_F(a_touch, is_caught_by_a_group_before_its_parts_hear_of_it) {
    group &outer = create<group>(), &inner = outer.add<group>();
    const rectangle& a = make(inner, 'a');
    const auto catches = [&](char name, bool takes) {
        return [=, &a, this](const touch_event&, const display_object& part) {
            EXPECT_EQ(&part, &a);
            return told += name, takes;
        };
    };
    outer.catches = catches('o', false), inner.catches = catches('i', true);
    finger(began, 0);
    EXPECT_EQ(told, "oi");
    inner.catches = catches('i', false);
    finger(ended, 0), finger(began, 0);
    // Groups are asked from the outside in, and only when a touch begins: the end reaches a
    // without an o or i before it. Read it as oi, a-, oi, a+.
    EXPECT_EQ(told, "oia-oia+");
}

TEST_F(a_touch, follows_the_focus_until_it_is_given_up) {
    rectangle& a = make(stage(), 'a');
    make(stage(), 'b', true, 200);
    finger(began, 0);
    touch::set_focus(&a);
    finger(moved, 200);
    touch::set_focus(nullptr);
    finger(moved, 201);
    touch::set_focus(&a);
    // Removing the object that has the focus also ends the focus, so the last event goes to what
    // lies under the finger.
    a.remove();
    finger(ended, 201);
    EXPECT_EQ(told, "a+a~b~b-");
}

// Whoever forgets to let go, at whatever phase, doesn't catch the next touch.
TEST_F(a_touch, ends_the_focus_with_its_finger) {
    rectangle& a = make(stage(), 'a');
    make(stage(), 'b', true, 200);
    finger(began, 0);
    touch::set_focus(&a);
    finger(ended, 200);
    EXPECT_EQ(touch::focus(), nullptr);
    touch::set_focus(&a);  // by something that comes late
    finger(began, 200);
    touch::set_focus(&a);
    // Even a focus set while the end is being told must not last: the next touch at 200 still goes
    // to b.
    a.touch = [&](auto&) { return touch::set_focus(&a), true; };
    finger(ended, 200);
    finger(began, 200);
    EXPECT_EQ(told, "a+a-b+b+");
}

TEST_F(a_touch, goes_to_a_cover_until_that_is_gone) {
    rectangle &a = make(stage(), 'a'), &cover = make(stage(), 'c', true, 200);
    finger(began, 0);
    touch::set_focus(&a);
    touch::give_all_to(&cover);
    // a was cancelled when the cover took over, so this end is told to nobody; the cover hears
    // only of touches that begin after it.
    finger(ended, 0);
    finger(began, -500);
    finger(ended, -500);
    // Unlike a plain focus, that of a cover outlasts the finger, and it holds for places far
    // outside the cover such as -500.
    EXPECT_EQ(touch::focus(), &cover);
    cover.remove();
    finger(began, 0);
    EXPECT_EQ(told, "a+axc+c-a+");
}

TEST_F(a_touch, reports_one_move_a_step) {
    make(stage(), 'a');
    touch::finger(began, 1, 0, 0);
    // Nineteen moves before one step are told as one, with the last place.
    for (float x = 1; x < 20; ++x) touch::finger(moved, 1, x, 0);
    step();
    EXPECT_EQ(told, "a+a~");
    EXPECT_EQ(last.x, 19);
    finger(moved, 19);
    EXPECT_EQ(told, "a+a~");
}

// A row of a list is dragged off upwards: it makes a piece under the finger, and the same finger drags that one.
TEST_F(a_touch, can_be_handed_to_an_object_made_a_moment_ago) {
    rectangle& row = create<rectangle>(300.f, 40.f);
    ref<rectangle> piece;
    row.touch = [&](const touch_event& e) {
        told += "r";
        if (e.phase == began) touch::set_focus(&row);
        // At -5 the finger has gone up 5 and the row keeps it; at -15 it has gone 15, so the piece
        // is made and gets the finger.
        if (e.phase != moved || e.y_start - e.y < 10) return true;
        piece = create<rectangle>(20.f, 20.f);
        piece->touch = [&](const touch_event& e) {
            told += "+~-x"[static_cast<int>(e.phase)];
            EXPECT_TRUE(e.phase != began || e.real_target == &row);
            piece->x = e.x, piece->y = e.y;
            // For the new owner the touch starts where it was handed over, not at the row's 0.
            EXPECT_EQ(e.y_start, -15);
            return true;
        };
        touch::hand_on(e, *piece);
        return true;
    };
    finger(began, 0, 0);
    finger(moved, 0, -5);
    finger(moved, 0, -15);
    row.remove();
    finger(moved, 30, -90);
    finger(ended, 31, -91);
    EXPECT_EQ(told, "rrr+~-");
    EXPECT_EQ(piece->y, -91);
}

TEST_F(a_touch, that_is_over_also_ends_for_whom_it_is_handed_to) {
    rectangle& button = make(stage(), 'a');
    rectangle& handed_out = make(stage(), 'b', true, 200);
    button.touch = [&](const touch_event& e) {
        // The finger is up already, so the receiver is told of a beginning and an end at once and
        // is not left waiting.
        if (e.phase == ended) touch::hand_on(e, handed_out);
        return true;
    };
    finger(began, 0), finger(ended, 0);
    EXPECT_EQ(told, "b+b-");
}

TEST_F(a_touch, of_a_second_finger_does_no_harm) {
    make(stage(), 'a'), make(stage(), 'b', true, 200);
    finger(began, 0, 0, 1);
    finger(began, 200, 0, 2);
    finger(moved, 201, 0, 2);
    finger(ended, 0, 0, 1);
    finger(ended, 201, 0, 2);
    // With one finger allowed, the second is left out from beginning to end, even after the first
    // has gone up.
    EXPECT_EQ(told, "a+a-");
    finger(began, 200, 0, 2);  // now the only one, so it counts as the first
    EXPECT_EQ(last.finger, 1);
    finger(ended, 200, 0, 2);

    told.clear();
    touch::set_several_fingers(true);
    finger(began, 0, 0, 1);
    finger(began, 200, 0, 2);
    EXPECT_EQ(last.finger, 2);
    finger(ended, 0, 0, 1);
    finger(ended, 200, 0, 2);
    EXPECT_EQ(told, "a+b+a-b-");
}

TEST_F(a_touch, makes_way_when_nothing_is_heard_of_its_finger) {
    make(stage(), 'a');
    finger(began, 0, 0, 1);
    run(2000);
    finger(moved, 20, 0, 1);
    run(2000);
    finger(began, 0, 0, 2);
    EXPECT_EQ(told, "a+a~");
    // Moves of about one unit around 20 don't count as a sign of life: the two seconds they take
    // add to the two before, and finger 3 gets its turn.
    for (const float tremble : {21.f, 19.f, 20.f, 21.f}) finger(moved, tremble, 0, 1), run(500);
    told.clear();
    finger(began, 0, 0, 3);
    EXPECT_EQ(told, "axa+");
}

// A thumb holds the tablet and slides a little; another finger holds a thing still.
TEST_F(a_touch, makes_way_sooner_when_its_finger_carries_nothing) {
    make(stage(), 'g', true, 0, 2000);
    rectangle& thing = make(stage(), 't', true, 200, 50);
    // The comma makes the listener return true in either case; the assignment happens only while
    // the thing is held. That is where it differs from g, which takes the touch but moves nothing.
    thing.touch = [&](const touch_event& e) { return is_held(e) && (thing.x = e.x), true; };
    for (const float x : {0.f, 200.f}) {
        finger(began, x), finger(moved, x + 30);
        run(4000);
        told.clear();
        finger(began, -300, 0, 2);
        EXPECT_EQ(told, x ? "" : "gxg+");
        finger(ended, -300, 0, 2), finger(ended, x + 30);
    }
}

// What a button makes of it, and a thing that gives it up half way.
TEST_F(a_touch, belongs_to_what_it_began_on) {
    rectangle &button = make(stage(), 'b'), &other = make(stage(), 'o', true, 200);
    button.touch = [&](const touch_event& e) {
        if (!is_held(e)) return told += '?', true;
        // The order matters, as the first answer that is true picks the sign: a tap before
        // pressing, pressing before lifted, and what is left is a held finger that has slid off.
        told += is_tap(e) ? '!' : is_pressing(e) ? '+' : is_lifted(e) ? '-' : '~';
        if (e.y > 40) give_up(e);
        return true;
    };
    other.touch = {};
    const auto stroke = [&](std::initializer_list<point> way) {
        told += ' ';
        finger(began, way.begin()->x, way.begin()->y);
        // The first of these moves repeats the starting point and is not reported, so a stroke of
        // two points gives three signs.
        for (const point at : way) finger(moved, at.x, at.y);
        finger(ended, (way.end() - 1)->x, (way.end() - 1)->y);
    };
    stroke({{0, 0}, {10, 0}});
    stroke({{0, 0}, {200, 0}});
    stroke({{0, 0}, {200, 0}, {5, 0}});
    stroke({{200, 0}, {0, 0}});
    stroke({{0, 0}, {0, 45}, {0, 0}});
    // The third stroke slides off and returns, which still counts as a tap. The fourth began
    // elsewhere, so the button hears of it without holding it. The fifth gives up at y = 45, and
    // the rest is no longer its own.
    EXPECT_EQ(told, " ++! +~- +~+! ?? ++??");
}

TEST_F(a_touch, is_cancelled_with_the_others) {
    make(stage(), 'a');
    finger(began, 0);
    touch::cancel_all();
    finger(moved, 5);
    finger(ended, 5);
    EXPECT_EQ(told, "a+ax");
}

}  // namespace
