/*
 * Drives a scroll view with one simulated finger and checks where its content ends up. The fixture
 * puts the view on the stage, and each finger call queues a touch and then runs one step, which
 * delivers it and moves time on. So the number of calls between two places sets how fast the
 * finger is. The tests read the result from the content's x, from the view's callbacks and from
 * what the touch listeners of parts inside the content count.
 */
#include "engine/display/scroll_view.hpp"

#include "engine/display/picture.hpp"
#include "engine/held_touch.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

// A window of 200 x 100 points in the middle of the screen, on a row 1000 points long.
class a_scroll_view : public stepping {
protected:
    // With these margins the content's x runs from 10, where it rests at its left end, to 200 - 20
    // - 1000 = -820 at its right end.
    explicit a_scroll_view(scroll_view_params params = {.width = 200, .height = 100, .horizontal = true,
                                                        .vertical = false, .left = 10, .right = 20})
        : view(create<scroll_view>(params)) {
        // The window covers x 140 to 340 and y 110 to 210 on the screen. A part is therefore seen
        // at 140 + content x + its own x, which is how the tests choose where to put the finger.
        view.x = 240, view.y = 160;
        view.content().add<rectangle>(1000, 50).x = 500;
    }
    // Touches are kept outside the fixture, and some tests end with the finger still down, so it
    // must be cancelled before the next test. This runs before the base class removes the stage's
    // children.
    ~a_scroll_view() override { touch::cancel_all(); }

    void finger(touch_phase phase, float x, float y = 160) {
        touch::finger(phase, 1, x, y);
        step();
    }
    // Leaves the finger down, so that the caller decides when it lifts. The loop works in both
    // directions and stops on reaching or passing `to`: 300 to 200 by -10 makes ten moves.
    void drag(float from, float to, float by) {
        finger(touch_phase::began, from);
        for (float x = from; (x < to) == (by > 0) && x != to;) finger(touch_phase::moved, x += by);
    }
    float scrolled() { return view.content().x; }
    scroll_view& view;
};

TEST_F(a_scroll_view, follows_the_finger_and_flicks) {
    EXPECT_EQ(scrolled(), 10);
    int moves = 0, rests = 0;
    view.on_scroll = [&] { ++moves; };
    view.on_settled = [&] { ++rests; };
    drag(300, 200, -10);
    EXPECT_EQ(scrolled(), -90);
    EXPECT_EQ(moves, 10);
    finger(touch_phase::ended, 200);
    run(5000);
    // Beyond -200 the content went on by itself after the finger had left it at -90, and above
    // -820 it stopped before the end.
    EXPECT_LT(scrolled(), -200);
    EXPECT_GT(scrolled(), -820);
    EXPECT_EQ(rests, 1);
    EXPECT_EQ(touch::focus(), nullptr);

    const float before = scrolled();
    drag(300, 250, -10);
    run(300);  // the finger rests before it lifts
    finger(touch_phase::ended, 250);
    run(1000);
    EXPECT_NEAR(scrolled(), before - 50, 0.5);
}

TEST_F(a_scroll_view, comes_back_from_beyond_its_ends) {
    // The finger goes 80 points to the right from the left end, but beyond an end the content
    // follows at half the distance: 10 + 40 = 50.
    drag(200, 280, 10);
    EXPECT_EQ(scrolled(), 50);  // half the way
    finger(touch_phase::ended, 280);
    run(2000);
    EXPECT_EQ(scrolled(), 10);
    view.scroll_to({-5000, 0}, 100);
    run(2000);
    EXPECT_EQ(scrolled(), 200 - 20 - 1000);
}

TEST_F(a_scroll_view, stops_under_a_finger_which_taps_only_what_it_could_aim_at) {
    int taps = 0;
    // Twenty parts of 50 points lie edge to edge from 0 to 1000, so wherever the content stops
    // there is one under the finger.
    for (float x = 25; x < 1000; x += 50) {
        rectangle& part = view.content().add<rectangle>(50, 50);
        part.x = x, part.y = 50;
        part.touch = [&](const touch_event& e) {
            if (is_held(e) && !view.takes_over(e)) taps += is_tap(e);
            return true;
        };
    }
    // The view must still glide after each wait. Caught after 0 or 200 ms it is too fast to aim
    // at, so the touch just stops it; after 1400 ms the same touch counts as a tap too.
    for (const double wait : {0, 200, 1400}) {
        view.content().x = 10;
        drag(300, 200, -10);
        finger(touch_phase::ended, 200);
        run(wait);
        EXPECT_TRUE(view.moving());
        finger(touch_phase::began, 240);
        const float stopped = scrolled();
        run(200);
        EXPECT_EQ(scrolled(), stopped);
        finger(touch_phase::ended, 240);
        EXPECT_EQ(std::exchange(taps, 0), wait > 1000) << wait;
        // Now the view stands still, so a tap counts whatever the wait was.
        finger(touch_phase::began, 240), run(100), finger(touch_phase::ended, 240);
        EXPECT_EQ(std::exchange(taps, 0), 1);
    }
}

// To any side; in between somebody always answers.
TEST_F(a_scroll_view, lets_a_finger_tap_that_rolls) {
    rectangle& part = view.content().add<rectangle>(20, 10);
    // With the content at 10 the middle of the part is at 140 + 10 + 130 = 280 and 50 below the
    // window's top, at 160, right where the finger comes down.
    part.x = 130, part.y = 50;
    int taps = 0, pulls = 0;
    part.touch = [&](const touch_event& e) {
        if (is_held(e) && !view.takes_over(e)) taps += is_tap(e);
        return true;
    };
    view.let_out(part, [&](const touch_event& e, bool) { return give_up(e), ++pulls, true; });
    for (float x = -16; x <= 16; x += 4)
        for (float y = -16; y <= 16; y += 4) {
            view.content().x = 10;
            finger(touch_phase::began, 280);
            for (int i = 1; i <= 4; ++i) finger(touch_phase::moved, 280 + x * float(i) / 4, 160 + y * float(i) / 4);
            // Has to be read while the finger is down, since lifting it ends the drag.
            const bool scrolls = view.dragging(), rolls = std::max(std::abs(x), std::abs(y)) <= tap_rolls;
            finger(touch_phase::ended, 280 + x, 160 + y);
            EXPECT_EQ(std::exchange(taps, 0), rolls) << x << ", " << y;
            // The sum is 1 if either the view scrolls or the part is pulled out, so it also fails
            // when both answer or neither does.
            EXPECT_EQ(scrolls + std::exchange(pulls, 0), !rolls) << x << ", " << y;
        }
}

// However fast the finger is, and whether the view still glides when it comes.
TEST_F(a_scroll_view, scrolls_or_lets_a_part_out) {
    rectangle& part = view.content().add<rectangle>(1000, 50);
    part.x = 500, part.y = 50;
    part.touch = [&](const touch_event& e) { return is_held(e) && view.takes_over(e), true; };
    bool is_out = false;
    view.let_out(part, [&](const touch_event& e, bool) { return touch::set_focus(nullptr, e.finger), is_out = true; });
    view.has_left = [](point finger) { return finger.x > 330; };
    const struct {
        float x, y;
        bool out;
    } rows[] = {{0, -20, true}, {0, 20, true}, {-30, -20, true}, {-60, -15, false}, {-60, -2, false},
                {-160, -55, true}, {80, 0, false}, {100, 0, true}};
    // The finger starts at 240, so 80 to the right ends at 320, short of the 330 in `has_left`,
    // and 100 ends at 340, past it. To the left the slope decides: 15 / 60 = 0.25 scrolls, 55 /
    // 160 = 0.34 lets the part out.
    for (const auto& [x, y, out] : rows)
        for (const int steps : {4, 40})
            for (const bool glides : {false, true}) {
                // Far from both ends, so that neither direction meets the resistance there.
                view.content().x = -400;
                if (glides) drag(300, 200, -20), finger(touch_phase::ended, 200);
                finger(touch_phase::began, 240);
                for (int i = 1; i <= steps; ++i)
                    finger(touch_phase::moved, 240 + x * float(i) / float(steps), 160 + y * float(i) / float(steps));
                EXPECT_EQ(std::exchange(is_out, false), out) << x << ", " << y << " in " << steps << ", " << glides;
                finger(touch_phase::ended, 240 + x, 160 + y);
                // Lets the view come to rest, or the next round would start with a glide it didn't
                // ask for.
                run(3000);
            }
}

TEST_F(a_scroll_view, can_be_locked_and_takes_a_touch_over) {
    view.locked = true;
    drag(300, 200, -10);
    finger(touch_phase::ended, 200);
    EXPECT_EQ(scrolled(), 10);
    view.locked = false;

    rectangle& row = view.content().add<rectangle>(1000, 50);
    row.x = 500;
    row.touch = [&](const touch_event& e) {
        if (e.phase == touch_phase::moved && e.x_start - e.x > 15) view.take_touch(e);
        return true;
    };
    // Moves the row's middle to y 160, under the finger.
    view.content().y = 50;
    drag(300, 200, -10);
    EXPECT_TRUE(view.dragging());
    // The row hands the touch over at 280, the first move more than 15 points from 300. The
    // content follows from there, so it goes 80 points and not 100.
    EXPECT_EQ(scrolled(), 10 - 80);
}

}  // namespace
