/*
 * Checks the curves that shape movements, and the effects, messages, switches and strokes of the
 * interface. The curves are called directly as functions of time. Everything else runs in a small
 * game, where a test starts an effect, lets the clock run and then reads scale, rotation, anchor
 * or position. Callbacks and listeners for each frame write into the test's local variables, which
 * shows what happened on the way and not just how it ended.
 */
#include "game/ui/lib_easings.hpp"
#include "game/ui/lib_swiper.hpp"
#include "game/ui/lib_transitions.hpp"
#include "game/ui/osd.hpp"
#include "game/ui/toggle.hpp"
#include "game/ui/ui_effects.hpp"
#include "tests/game/ui/small_game.hpp"

namespace {

TEST(curves, settle_with_their_hops) {
    using namespace lib_easings;
    // A curve gets the time, the whole duration, the start and the change, so it ends at b + c: 7
    // + 100 = 107 for the elastic one. The fixed bounces hop by a set distance and not by a share
    // of the way: 5 below the end is 295 of 300 and 25 of 30. An unknown name gives a straight
    // line, 25 after a quarter of the time.
    struct {
        const char* what;
        engine::easing shape;
        float t, d, b, c, expected;
    } cases[] = {
        {"once lands", myOutBounceOnce, 800, 1100, 0, 100, 100},
        {"once hops", myOutBounceOnce, 950, 1100, 0, 100, 97.890625},
        {"once ends", myOutBounceOnce, 1100, 1100, 0, 100, 100},
        {"once fixed, far", myOutBounceOnceFixed(5), 950, 1100, 0, 300, 295},
        {"once fixed, near", myOutBounceOnceFixed(5), 950, 1100, 0, 30, 25},
        {"twice, first hop", myOutBounceTwice, 840, 1100, 0, 100, 95.5},
        {"twice, second hop", myOutBounceTwice, 1030, 1100, 0, 100, 98.46875},
        {"twice fixed, first hop", myOutBounceTwiceFixed(2), 840, 1100, 0, 100, 98},
        {"twice fixed, second hop", myOutBounceTwiceFixed(2), 1030, 1100, 0, 100, 99},
        {"sandwich hops", myOutBounceSandwich, 950, 1100, 0, 1, 0.859375},
        {"sandwich ends", myOutBounceSandwich, 1100, 1100, 0, 1, 1},
        {"elastic begins", myOutElastic, 0, 1000, 7, 100, 7},
        {"elastic swings over", myOutElastic, 300, 1000, 0, 100, 135.35534},
        {"elastic ends", myOutElastic, 1000, 1000, 7, 100, 107},
        {"unknown name", named("no such curve"), 250, 1000, 0, 100, 25},
        {"known name", named("out_quad"), 500, 1000, 0, 100, 75},
    };
    for (auto& [what, shape, t, d, b, c, expected] : cases) EXPECT_NEAR(shape(t, d, b, c), expected, 0.001) << what;
}

std::vector<int> landings(float change, int wanted = 9) {
    std::vector<int> heard;
    // The callback returns whether it wants to hear of more landings. With wanted = 1 it returns
    // false at landing 0 and must not be called again.
    auto shape = lib_easings::with_landings([&](int landing) { return heard.push_back(landing), landing + 1 < wanted; },
                                            lib_easings::myOutBounceTwice);
    // The last step is near 985 ms, because the next would be at 1002. The final landing must
    // therefore be told although the curve is never asked for its very end, as can happen with
    // real frames.
    for (float t = 0; t <= 1000; t += 16.7f) shape(t, 1000, 0, change);
    return heard;
}

TEST(curves, tell_of_each_landing) {
    EXPECT_EQ(landings(100), (std::vector{0, 1, 2}));
    EXPECT_EQ(landings(100, 1), std::vector{0});
    EXPECT_EQ(landings(-100), std::vector{0});   // what rises lands at its end
}

class effects : public small_game {
protected:
    void SetUp() override { start(); }
};

TEST_F(effects, bounce_step_by_step) {
    auto& thing = engine::create<engine::rectangle>(10, 10);
    std::string told;
    thing.visible = false;
    // Times and scales go in pairs. The first time is 0, so the thing is at 0.01 as soon as the
    // call returns. The flip turns only the x scale negative, and the two callbacks belong to the
    // two steps that take time.
    ui_effects::bounce(thing, {.times = {0, 100, 100}, .scales = {0.01f, 1.2f, 1}, .flipped = -1,
                               .step_callbacks = {[&] { told += "one "; }, [&] { told += "two "; }},
                               .callback = [&] { told += "end "; }});
    EXPECT_TRUE(thing.visible);
    EXPECT_FLOAT_EQ(thing.x_scale, -0.01f) << "never seen in full size";
    run(70);
    EXPECT_LT(thing.x_scale, 0);
    EXPECT_GT(thing.y_scale, 0.1f);
    run(300);
    EXPECT_EQ(told, "one two end ");
    EXPECT_FLOAT_EQ(thing.x_scale, -1);

    // Two times but one scale. The call must do no harm, and the looping bounce after it must work
    // as usual.
    ui_effects::bounce(thing, {.times = {100, 100}, .scales = {1.2f}});  // lists that don't match
    ui_effects::bounce(thing,
                       {.times = {50, 50}, .scales = {0.5f, 2}, .loop = true, .callback = [&] { told += "never "; }});
    run(500);
    EXPECT_NE(thing.y_scale, 1);
    // A stopped loop puts the scale back to 1 and doesn't run its callback, so the text told so
    // far stays as it was.
    ui_effects::bounce(thing, {.action = ui_effects::action::stop});
    run(100);
    EXPECT_FLOAT_EQ(thing.y_scale, 1);
    EXPECT_EQ(told, "one two end ");
}

TEST_F(effects, last_as_long_as_their_times_and_end_when_they_are_stopped) {
    auto& thing = engine::create<engine::rectangle>(10, 10);
    double ended = 0;
    const auto start = [&] {
        // The times add up to 3 * 70 + 2 * 40 = 290 ms. The end may come up to two frames off
        // that, as it can only be noticed in a frame.
        ui_effects::bounce(thing, {.times = {70, 70, 70, 40, 40}, .scales = {1, 0.9f, 1, 0.95f, 1},
                                   .callback = [&] { ended = engine::clock::game_ms(); }});
    };
    const double began = engine::clock::game_ms();
    start(), run(500);
    EXPECT_NEAR(ended - began, 290, 2 * engine::step_ms);
    // Stops the bounce after 1 to 24 frames, so that the stop falls into different steps of it.
    // ended is cleared right before the stop, so a bounce that was already over doesn't count, but
    // a callback from the stop or after it does.
    for (int steps = 1; steps < 25; ++steps) {
        start(), run(steps * engine::step_ms);
        ended = 0;
        ui_effects::bounce(thing, {.action = ui_effects::action::stop});
        run(500);
        EXPECT_EQ(ended, 0) << steps;
    }
}

TEST_F(effects, shake_and_come_to_rest) {
    auto& thing = engine::create<engine::rectangle>(10, 10);
    int ended = 0;
    float left = 0, right = 0;
    // Notes the furthest turn to each side in every frame, since the rotation is back at 0 by the
    // time the test can look.
    engine::events::each_frame(thing, engine::events::moment::late_update,
                               [&] { left = std::min(left, thing.rotation), right = std::max(right, thing.rotation); });
    ui_effects::shake(thing,
                      {.angle = 10, .time_min = 400, .loops = 2, .yReference_offset = 5, .callback = [&] { ++ended; }});
    // While it shakes, the thing turns about its lower edge, 5 below the middle of its height of
    // 10. Anchor and y must both be restored at the end, or it would have moved.
    EXPECT_FLOAT_EQ(thing.anchor_y, 1);
    run(1000);
    EXPECT_EQ(ended, 1);
    EXPECT_NEAR(left, -10, 0.1);
    EXPECT_NEAR(right, 10, 0.1);
    EXPECT_FLOAT_EQ(thing.rotation, 0);
    EXPECT_FLOAT_EQ(thing.anchor_y, 0.5f);
    EXPECT_FLOAT_EQ(thing.y, 0);

    ui_effects::shake(thing, {.yReference_offset = 5}), run(100);
    // Stopping halfway must restore the anchor just as a shake that ends by itself does.
    ui_effects::shake(thing, {.action = ui_effects::action::stop}), run(50);
    EXPECT_FLOAT_EQ(thing.anchor_y, 0.5f);
}

TEST_F(effects, make_things_jump_back_to_where_they_stood) {
    auto& owner = engine::create<game_object>();
    auto& thing = owner.add_item<engine::rectangle>("thing", owner, 10.f, 20.f);
    owner.add_item<engine::rectangle>("shade", owner, 10.f, 4.f);
    float highest = 0;
    engine::events::each_frame(thing, engine::events::moment::late_update,
                               [&] { highest = std::min(highest, thing.y); });
    lib_transitions::elastic_jump(owner, thing, {.shadow_suffix = "shade"});
    run(200);
    lib_transitions::elastic_jump(owner, thing);  // one at a time
    run(1200);
    // The thing is 20 high and centred on 0, so its lower edge is at 10. Anchored there, its y
    // starts at 10, and the jump of 30 takes it to -20.
    EXPECT_NEAR(highest, 10 - 30, 1);             // it stands on its lower edge meanwhile
    EXPECT_NEAR(thing.y, 0, 0.01);
    EXPECT_FLOAT_EQ(thing.anchor_y, 0.5f);
    EXPECT_NEAR(thing.x_scale, 1, 0.01);
}

TEST_F(effects, messages_make_room_for_each_other) {
    auto& group = engine::create<engine::group>();
    // Both messages are given the same place. The later one keeps it, with its middle at 200, and
    // the earlier one has to move up until they no longer overlap.
    for (const char* text : {"first", "second"})
        osd::show({.text = text, .size = 20, .x = 200, .y = 200, .fixed = true, .fadeout_delay = 500, .group = group});
    osd::show(
        {.text = std::string(60, 'w'), .x = 201, .y = 200, .fadeout_delay = 500, .max_width = 200, .group = group});
    run(400), photograph("messages");
    // At 400 ms no message has begun to fade, as each waits 500. The run of 700 below is enough
    // for all three to fade and be removed.
    ASSERT_EQ(group.children().size(), 3);
    const auto first = group.children()[0]->content_bounds(), second = group.children()[1]->content_bounds();
    EXPECT_LE(first.y_max, second.y_min + 0.01);
    EXPECT_NEAR(second.centre().y, 200, 1);
    EXPECT_NEAR(group.children()[2]->content_bounds().width(), 200, 0.1);
    run(700);
    EXPECT_TRUE(group.children().empty());

    // This message is due after 300 ms and is destroyed after 100. It must not appear later from a
    // timer that was left running.
    osd::show({.delay = 300, .group = group}), run(100);
    osd::destroy(), run(500);
    EXPECT_TRUE(group.children().empty());
}

TEST_F(effects, a_switch_flips_once_a_touch) {
    int told = 0;
    auto& flip = engine::create<toggle_switch>(toggle_params{
        .on = {.text = "on"}, .off = {.text = "off"}, .state = false, .callback = [&](toggle_switch&) { ++told; }});
    flip.x = 100, flip.y = 100;
    tap({100, 100});
    EXPECT_TRUE(flip.state());
    // Setting the state from code doesn't call the callback; only a touch does. So the count is 1
    // here and 2 at the end, after the second touch that took effect.
    flip.setState(false);
    EXPECT_EQ(told, 1);
    flip.setEnabled(false), tap({100, 100});
    EXPECT_FALSE(flip.state());
    flip.setEnabled(true), tap({100, 100});
    EXPECT_EQ(told, 2);
}

TEST_F(effects, strokes_become_directions) {
    std::vector<std::string> seen;
    // The finger is put down, held for the given time and lifted elsewhere without a move between,
    // so the direction comes from the two ends alone. Up is negative y.
    auto stroke = [](float dx, float dy, double ms = 150) {
        engine::touch::finger(engine::touch_phase::began, 1, 240, 160), run(ms);
        engine::touch::finger(engine::touch_phase::ended, 1, 240 + dx, 160 + dy), run(200);
    };
    auto& detector = lib_swiper::new_detector(
        {.allow_touch = true, .on_swipe = [&](auto& direction) { seen.push_back(direction); }});
    // The second stroke follows 200 ms after the first, which joins them to \"e_n\". The 600 ms
    // afterwards close the series, so each of these four lines adds one entry to what was seen.
    stroke(60, 0), stroke(0, -60), run(600);          // two in a row
    stroke(45, -45), stroke(30, 0), stroke(60, 0), run(600);  // the second one is too short: it ends there
    stroke(2, 2), run(600);
    stroke(-60, 0, 600), run(600);                    // too slow
    EXPECT_EQ(seen, (std::vector<std::string>{"e_n", "ne", "c", ""}));
    // 350 is only 10 short of a full turn, so it must count as \"n\" like the angles just above 0.
    EXPECT_EQ(detector.check_direction(350), "n");
    detector.start(false);
    stroke(60, 0), run(600);
    EXPECT_EQ(seen.size(), 4);
}

TEST_F(effects, strokes_that_began_elsewhere_are_not_followed) {
    int followed = 0;
    lib_swiper::new_detector({.width = 100, .height = 100, .touch_callback = [&](auto&) { ++followed; }});
    for (const float from : {100.f, 200.f}) {
        // The finger begins at 100, outside the field, or at 200, within it, while its later
        // phases are at 240 both times. Only the beginning decides: all three phases are followed
        // or none.
        for (const auto phase : {engine::touch_phase::began, engine::touch_phase::moved, engine::touch_phase::ended})
            engine::touch::finger(phase, 1, phase == engine::touch_phase::began ? from : 240, 160), run(50);
        EXPECT_EQ(followed, from == 200 ? 3 : 0);
    }
}

}  // namespace
