#include "engine/display/scroll_view.hpp"

#include "engine/display/picture.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

// A window of 200 x 100 points in the middle of the screen, on a row 1000 points long.
class a_scroll_view : public stepping {
protected:
    explicit a_scroll_view(scroll_view_params params = {.width = 200, .height = 100, .horizontal = true,
                                                        .vertical = false, .left = 10, .right = 20})
        : view(create<scroll_view>(params)) {
        view.x = 240, view.y = 160;
        view.content().add<rectangle>(1000, 50).x = 500;
    }
    ~a_scroll_view() override { touch::cancel_all(); }

    void finger(touch_phase phase, float x, float y = 160) {
        touch::finger(phase, 1, x, y);
        step();
    }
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
    drag(200, 280, 10);
    EXPECT_EQ(scrolled(), 50);  // half the way
    finger(touch_phase::ended, 280);
    run(2000);
    EXPECT_EQ(scrolled(), 10);
    view.scroll_to({-5000, 0}, 100);
    run(2000);
    EXPECT_EQ(scrolled(), 200 - 20 - 1000);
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
    view.content().y = 50;
    drag(300, 200, -10);
    EXPECT_TRUE(view.dragging());
    EXPECT_EQ(scrolled(), 10 - 80);
}

}  // namespace
