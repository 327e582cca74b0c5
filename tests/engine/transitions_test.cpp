/*
 * Runs transitions on the numbers of a small target and checks where these stand and which
 * callbacks were told, in order, after a given time. Callbacks made by tell() append to one
 * string, so the string shows order and count together. As with timers, time moves in steps of a
 * sixtieth of a second, so 100 ms take six. The last test needs no clock and calls the easing
 * curves directly.
 */
#include "engine/transitions.hpp"

#include "engine/guard.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

// Being mortal lets it own transitions; these write straight into its floats through the pointers
// they are given.
struct thing : mortal {
    float at = 0, speed = 10;
};

class a_transition : public stepping {
protected:
    thing one;
    std::string told;
    std::function<void()> tell(const char* what) { return [this, what] { told += what; }; }
};

TEST_F(a_transition, ends_exactly_at_its_end_with_the_last_step_at_full_time) {
    std::vector<float> times;
    // The arguments are the time gone by, the whole duration, the start value and the change, not
    // the end value.
    const auto shape = [&](float t, float d, float b, float c) {
        times.push_back(t);
        return easings::out_bounce(t, d, b, c);
    };
    start_transition(one, {.numbers = {{&one.at, 0.3f, shape}, {&one.speed, 0}}, .time = 100, .on_step = tell("."),
                           .on_complete = tell("done")});
    run(50);
    EXPECT_FLOAT_EQ(one.speed, 5);
    run(100);
    EXPECT_EQ(one.at, 0.3f);
    EXPECT_EQ(one.speed, 0);
    // The sixth step lands on the end, and the curve must be given the duration itself rather than
    // a sum of steps that may be off by a rounding.
    EXPECT_EQ(times.back(), 100);
    EXPECT_EQ(times.size(), 6u);
    EXPECT_EQ(told, "......done");
}

TEST_F(a_transition, reads_its_start_when_the_delay_ends) {
    transition moving = start_transition(
        one, {.numbers = {{&one.at, 5}}, .time = 50, .delay = 100, .relative = true, .on_start = tell("start")});
    one.at = 100;
    run(80);
    EXPECT_EQ(one.at, 100);
    EXPECT_EQ(told, "");
    // Asked during the delay, the end is reckoned from the present value, 100 + 5. The start is
    // only read when the delay is over, by which time the value is 20, hence 25 below.
    EXPECT_EQ(moving.end_of(one.at), 105);
    one.at = 20;
    run(100);
    EXPECT_EQ(one.at, 25);
    EXPECT_EQ(told, "start");
}

TEST_F(a_transition, runs_beside_others_of_its_target_and_replaces_one_of_its_name) {
    start_transition(one, {.name = "move", .numbers = {{&one.at, 10}}, .time = 100, .on_cancel = tell("replaced")});
    start_transition(one, {.numbers = {{&one.speed, 0}}, .time = 100});
    run(50);
    // Takes over at 50 ms from where the first "move" has got to. The transition of speed has no
    // name and so runs on to its end.
    start_transition(one, {.name = "move", .numbers = {{&one.at, -5}}, .time = 100});
    run(200);
    EXPECT_EQ(one.at, -5);
    EXPECT_EQ(one.speed, 0);
    EXPECT_EQ(told, "replaced");
}

TEST_F(a_transition, tells_of_its_cancelling_at_once_and_then_nothing_more) {
    transition moving;
    // Taken by reference, as the handle is assigned only after the callback is made. Cancelling
    // from within a step has to keep on_complete from being told.
    moving = start_transition(one, {.numbers = {{&one.at, 10}}, .time = 100, .on_step = [&] { moving.cancel(); },
                                    .on_complete = tell("done"), .on_cancel = tell("cancelled")});
    run(200);
    moving.cancel();
    EXPECT_EQ(told, "cancelled");
    EXPECT_TRUE(moving.ended());
}

TEST_F(a_transition, repeats_and_pauses) {
    transition moving =
        start_transition(one, {.numbers = {{&one.at, 100, easings::continuous_loop}}, .time = 100, .iterations = 3,
                               .on_repeat = tell("again"), .on_complete = tell("done")});
    run(150);
    // The looping curve is at its far end in the middle of a round and back at its start at the
    // end; 150 ms is the middle of the second round.
    EXPECT_NEAR(one.at, 100, 0.01);
    moving.pause();
    run(1000);
    EXPECT_NEAR(one.at, 100, 0.01);
    moving.resume();
    run(150);
    // Three rounds have two repeats between them; the end of the last is told as done.
    EXPECT_EQ(told, "againagaindone");
    EXPECT_NEAR(one.at, 0, 0.01);
}

TEST_F(a_transition, can_be_sent_ahead) {
    transition moving = start_transition(one, {.numbers = {{&one.at, 100}}, .time = 1000, .on_complete = tell("done")});
    moving.advance(400);
    EXPECT_FLOAT_EQ(one.at, 40);
    // Going 5000 ahead with 600 left stops at the end and completes once.
    moving.advance(5000);
    EXPECT_EQ(one.at, 100);
    EXPECT_EQ(told, "done");
}

TEST_F(a_transition, survives_errors_in_its_callbacks) {
    int errors = 0;
    set_error_listener([&](auto&) { ++errors; return true; });
    start_transition(one, {.numbers = {{&one.at, 10}}, .time = 30, .on_step = [] { throw std::runtime_error("oops"); },
                           .on_complete = tell("done")});
    run(100);
    set_error_listener({});
    EXPECT_EQ(one.at, 10);
    EXPECT_EQ(told, "done");
    // A time of 30 takes two steps, both of which throw; the value and on_complete must not suffer
    // from it.
    EXPECT_GT(errors, 1);
}

// Every curve starts at its start and ends at its end; where it stands in the middle tells the shapes apart.
TEST(easings, have_their_shapes) {
    using namespace easings;
    // Worked out for a start of 0 and a change of 1: in_quad gives 0.25 squared = 0.0625 at a
    // quarter and 0.5 squared = 0.25 in the middle. The back curves leave the range, in_back below
    // 0 and out_back above 1.
    struct {
        const char* name;
        float (*curve)(float, float, float, float);
        float quarter, middle;
    } cases[] = {
        {"linear", linear, 0.25f, 0.5f},          {"in_sine", in_sine, 0.0761f, 0.2929f},
        {"out_sine", out_sine, 0.3827f, 0.7071f}, {"in_out_sine", in_out_sine, 0.1464f, 0.5f},
        {"in_quad", in_quad, 0.0625f, 0.25f},     {"out_quad", out_quad, 0.4375f, 0.75f},
        {"out_cubic", out_cubic, 0.5781f, 0.875f}, {"out_quart", out_quart, 0.6836f, 0.9375f},
        {"in_expo", in_expo, 0.0055f, 0.0313f},   {"out_expo", out_expo, 0.8232f, 0.9688f},
        {"in_back", in_back, -0.0641f, -0.0877f}, {"out_back", out_back, 0.8174f, 1.0877f},
        {"out_bounce", out_bounce, 0.4727f, 0.7656f}, {"in_bounce", in_bounce, 0.0273f, 0.2344f},
        {"out_elastic", out_elastic, 0.9116f, 1.0156f}, {"in_out_cubic", in_out_cubic, 0.0625f, 0.5f},
    };
    for (auto& [name, curve, quarter, middle] : cases) {
        EXPECT_NEAR(curve(0, 200, 10, 5), 10, 0.01) << name;
        // 10 is the start and 5 the change, so the end is 15.
        EXPECT_NEAR(curve(200, 200, 10, 5), 15, 0.01) << name;
        EXPECT_NEAR(curve(50, 200, 0, 1), quarter, 0.001) << name;
        EXPECT_NEAR(curve(100, 200, 0, 1), middle, 0.001) << name;
    }
}

}  // namespace
