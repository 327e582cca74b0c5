/*
 * Moves fingers over a room that is wider than the screen and checks when it scrolls, flings,
 * stops or leaves the touch to a thing. `scrolled()` is 0 at the room's beginning and falls as the
 * room moves left. A finger that goes down may turn out to be a tap, a swipe or a grip on a thing,
 * so the tests send the touches step by step and let time run between them. Where a test needs a
 * certain start, it calls `scroll_to` first.
 */
#include "game/ui/round_button.hpp"
#include "room_fixture.hpp"

namespace {

class a_finger_on_the_room : public a_room {
protected:
    a_finger_on_the_room() {
        // As wide as the room. Without its touch it can't take the fingers that are meant for the
        // room.
        put({{"name", "floor"}, {"x", 1000}, {"y", 180}, {"layer", "back4"}}, 2000, 360).enable(false);
        room().find("floor")->touch = nullptr;
    }
    float scrolled() { return wrapper->back().x; }
    // One move for each engine step, evenly spread, so the last one already lies where the finger
    // lifts. `ms` must last at least one step, or there are no moves. `wait` is how long the
    // finger rests before it lifts.
    void swipe(float by, double ms, double wait = 0) {
        finger(touch_phase::began, {240, 200});
        const int steps = int(ms / engine::step_ms);
        for (int i = 1; i <= steps; ++i) finger(touch_phase::moved, {240 + by * float(i) / float(steps), 200});
        run(wait);
        finger(touch_phase::ended, {240 + by, 200});
    }
};

TEST_F(a_finger_on_the_room, flings_it_and_it_settles) {
    swipe(-100, 100);
    const float let_go = scrolled();
    EXPECT_NEAR(let_go, -100, 15);
    run(500);
    // It goes on by more than another 100 after the finger has left.
    EXPECT_LT(scrolled(), let_go - 100);
    run(6000);
    const float rest = scrolled();
    run(500);
    EXPECT_EQ(scrolled(), rest);
    // The place where it came to rest is also what the room's state holds.
    EXPECT_EQ(room().state.value("room_position"), rest);
}

TEST_F(a_finger_on_the_room, flings_it_furthest_to_its_beginning) {
    // The finger brings it from -1300 to -1180 and the fling adds 1000, which makes -180, still
    // short of the beginning at 0.
    wrapper->scroll_to(-1300);
    swipe(120, 50);
    run(6000);
    EXPECT_NEAR(scrolled(), -180, 2);
}

TEST_F(a_finger_on_the_room, doesnt_fling_after_a_rest) {
    // Resting for 200 ms uses up the speed of the swipe, so the room stays where the finger left
    // it.
    swipe(-100, 100, 200);
    run(1000);
    EXPECT_NEAR(scrolled(), -100, 2);
}

TEST_F(a_finger_on_the_room, pulls_it_back_from_its_ends) {
    swipe(200, 300);
    // Beyond its beginning the room follows by a quarter: 200 of the finger give 50.
    EXPECT_NEAR(scrolled(), 50, 1);
    run(1100);
    EXPECT_NEAR(scrolled(), 0, 0.1);
}

TEST_F(a_finger_on_the_room, scrolls_it_with_a_thing_held_at_the_edge) {
    room_item& ball = thing("ball", 300, 100);
    const engine::point from = ball.content_bounds().centre();
    finger(touch_phase::began, from);
    finger(touch_phase::moved, {from.x + 50, from.y});
    finger(touch_phase::moved, {560, from.y});
    // Where the held ball is on the screen; it must stay there while the room moves beneath it.
    const float held = seen(ball).x;
    run(500);
    EXPECT_NEAR(scrolled(), -150, 12);
    EXPECT_NEAR(seen(ball).x, held, 1);
    finger(touch_phase::began, {100, 100}, 2);  // another finger does no harm
    finger(touch_phase::moved, {200, 100}, 2);
    finger(touch_phase::ended, {200, 100}, 2);
    finger(touch_phase::ended, {560, from.y});
    const float stopped = scrolled();
    run(1000);
    // Letting go of a thing ends the scrolling at once, without a fling.
    EXPECT_EQ(scrolled(), stopped);
    EXPECT_EQ(ball.parent()->name, "floor");
    // It was put at 300; the way of the finger and that of the room add up in its place.
    EXPECT_GT(ball.x, 500);
}

TEST_F(a_finger_on_the_room, stops_it_on_whatever_it_comes_down) {
    room_item& ball = thing("ball", 600, 100);
    room_item& whistle = thing("whistle", 700, 100);
    whistle.on_tap = [] {};  // waits for the finger to move before it is picked up
    // The ball is picked up at once, the whistle after a move; both must stop the fling when
    // touched. In this loop `thing` hides the fixture's method of that name.
    for (room_item* thing : {&ball, &whistle}) {
        wrapper->scroll_to(0);
        swipe(-100, 100);
        run(100);
        const engine::point at = thing->content_bounds().centre();
        finger(touch_phase::began, at);
        const float stopped = scrolled();
        run(200);
        EXPECT_EQ(scrolled(), stopped);
        finger(touch_phase::moved, {at.x, at.y - 40});
        run(300);
        // The thing has followed the finger upwards and is still beneath it, so the room hasn't
        // slid on.
        EXPECT_NEAR(thing->content_bounds().centre().x, at.x, 1);
        finger(touch_phase::ended, {at.x, at.y - 40});
        run(1000);
    }
}

TEST_F(a_finger_on_the_room, notices_what_passes_beneath_it_and_is_waited_for) {
    room_item& ball = thing("ball", 300, 100);
    std::vector<float> passed;
    ball.on_touch = [&](const item_event& event) {
        if (event.moved()) passed.push_back(room().to_local(seen(ball)).x);
    };
    const engine::point from = ball.content_bounds().centre();
    finger(touch_phase::began, from);
    finger(touch_phase::moved, {560, from.y});
    // Drops what the finger's own moves brought. From here the finger is still, and what is noted
    // comes from the scrolling.
    passed.clear();
    run(4000);
    EXPECT_GT(passed.size(), 200);
    // About 150 in 500 ms, as in the test of the held thing, makes some 1200 in these 4000 ms.
    EXPECT_GT(passed.back() - passed.front(), 1000);
    finger(touch_phase::began, {100, 300}, 2);  // a palm
    EXPECT_TRUE(ball.is_focus);
    finger(touch_phase::ended, {560, from.y});
}

TEST_F(a_finger_on_the_room, keeps_hold_of_what_stands_up_in_it) {
    room_item& pole = put({{"name", "pole"}, {"x", 300}, {"y", 100},
                           {"properties", {{"is_moveable", true}, {"floor_rotate", true}}}}, 20, 100);
    pole.rotate_group->rotation = -90;
    const engine::box lying = pole.content_bounds();
    // Near the end away from the foot. Turning about the foot alone would swing this end out from
    // under the finger, so the pole has to be shifted as it rises.
    const engine::point end{lying.x_min + 10, lying.centre().y};
    finger(touch_phase::began, end);
    run(300);
    EXPECT_TRUE(pole.content_bounds().contains(end));
    finger(touch_phase::moved, {end.x + 20, end.y - 30});
    EXPECT_TRUE(pole.content_bounds().contains({end.x + 20, end.y - 30}));
    EXPECT_GT(pole.content_bounds().height(), 90);
    finger(touch_phase::ended, {end.x + 20, end.y - 30});
}

TEST_F(a_finger_on_the_room, taps_fixed_things_and_swipes_past_them) {
    room_item& lamp = put({{"name", "lamp"}, {"x", 300}, {"y", 100}, {"touchable", true}}, 80, 80);
    std::string heard;
    lamp.on_touch = [&](const item_event& event) {
        heard += event.began() ? (event.not_moved ? "tap " : "began ") : event.moved() ? "moved " : "ended ";
    };
    const engine::point at = lamp.content_bounds().centre();
    finger(touch_phase::began, at);
    // Nothing is told yet, as this may still become a swipe; the beginning is told together with
    // the end, once the finger lifts in place.
    EXPECT_EQ(heard, "");
    finger(touch_phase::ended, at);
    EXPECT_EQ(std::exchange(heard, ""), "tap ended ");

    finger(touch_phase::began, at);
    // Ten moves of 6 each, so the finger leaves the lamp gradually instead of in one jump.
    for (float x = 0; x < 60; x += 6) finger(touch_phase::moved, {at.x - x, at.y});
    finger(touch_phase::ended, {at.x - 60, at.y});
    EXPECT_EQ(heard, "");
    EXPECT_LT(scrolled(), -30);
}

// A small child's finger, and what a button in the room hears of it.
TEST_F(a_finger_on_the_room, taps_while_it_rolls_and_strokes_further_away) {
    room_item& lamp = put({{"name", "lamp"}, {"x", 300}, {"y", 100}, {"touchable", true}}, 20, 20);
    room_item& desk = put({{"name", "desk"}, {"x", 400}, {"y", 100}}, 20, 20);
    auto& button = desk.add_item<round_button>("button", desk, button_params{.icon = "play"});
    int taps = 0;
    lamp.on_touch = [&](const item_event& event) { taps += event.ended(); };
    button.params.callback = [&] { ++taps; };
    // How far the finger goes from the middle, and what comes of it. About 10 at most, as for (-7,
    // 7), is still a tap; 30 sideways scrolls; 60 upwards does neither.
    const struct {
        float x, y;
        bool taps, scrolls;
    } rows[] = {{8, 0, true, false}, {-7, 7, true, false}, {0, -9, true, false}, {-30, 5, false, true}, {30, 0, false, true},
                {0, -60, false, false}};
    for (const engine::display_object* touched : {static_cast<engine::display_object*>(&lamp), desk.item("button")})
        for (const auto& [x, y, is_tap, scrolls] : rows) {
            // The fling of the row before must end first, or it would go on from the new place.
            // -100 leaves room to scroll either way.
            wrapper->stop_slideout(true), wrapper->scroll_to(-100);
            const engine::point at = touched->content_bounds().centre();
            drag(at, {at.x + x, at.y + y}, 100);
            EXPECT_EQ(scrolled() != -100, scrolls) << touched->name << ": " << x << ", " << y;
            run(1000);
            // `is_tap` counts as 1 or 0, so a tap that is heard twice fails too.
            EXPECT_EQ(std::exchange(taps, 0), is_tap) << touched->name << ": " << x << ", " << y;
        }
}

TEST_F(a_finger_on_the_room, stops_it_and_presses_only_what_it_could_aim_at) {
    room_item& door = put({{"name", "door"}, {"x", 700}, {"y", 100}, {"touchable", true}}, 80, 120);
    int tapped = 0;
    door.on_touch = [&](const item_event& event) { tapped += event.ended(); };
    // After 200 ms the room is still fast and a tap just stops it; after 2000 ms it creeps, and
    // the same tap also presses the door.
    for (const double wait : {200, 2000}) {
        const bool creeps = wait > 1000;
        wrapper->scroll_to(0);
        swipe(-100, 100);
        run(wait);
        tap(door.content_bounds().centre());
        const float stopped = scrolled();
        run(1000);
        EXPECT_EQ(scrolled(), stopped);
        EXPECT_EQ(std::exchange(tapped, 0), creeps);
        // Now the room is at rest, so the door is pressed in both cases.
        tap(door.content_bounds().centre());
        EXPECT_EQ(std::exchange(tapped, 0), 1);
    }
}

}  // namespace
