/*
 * Tests the engine's main loop by starting it without a window and stepping it by hand. The
 * fixture starts it with a fixed calendar, seed and language and stops it at the end, so each test
 * begins with a fresh loop. Closures append words to one string, whose final text shows what ran
 * and in which order.
 */
#include "engine/loop.hpp"

#include "engine/device.hpp"
#include "engine/display/picture.hpp"
#include "engine/events.hpp"
#include "engine/guard.hpp"
#include "engine/profile.hpp"
#include "engine/timers.hpp"
#include "engine/transitions.hpp"
#include "tests/engine/stepping.hpp"
#include "tests/paths.hpp"

using namespace engine;

namespace {

class the_loop : public testing::Test {
protected:
    the_loop() {
        const auto folder = std::filesystem::temp_directory_path() / "loop_test";
        loop::start({.resources = paths::resources, .documents = folder, .temporary = folder, .caches = folder,
                     .window = false, .width = 480, .height = 320, .calendar = 1'000'000, .seed = 5,
                     .locale = "de-AT"});
    }
    ~the_loop() override { loop::stop(); }
    other_resources baked{paths::resources};
    std::string told;
    // Keeps only the pointer, so it has to be given a text that lasts, such as a literal.
    std::function<void()> tell(const char* what) { return [this, what] { told += what; }; }
};

TEST_F(the_loop, steps_in_its_order) {
    rectangle& one = create<rectangle>(10, 10);
    one.touch = [this](auto&) { return told += "touch ", true; };
    touch::finger(touch_phase::began, 1, 0, 0);
    // The handlers are registered in another order than they are expected to run in, so the result
    // can't come from the order of joining.
    events::each_frame(one, events::moment::late_update, tell("late "));
    events::each_frame(one, events::moment::enter_frame, tell("enter "));
    events::each_frame(one, events::moment::exit_frame, tell("exit "));
    start_transition(one, {.x = 10.f, .time = 0, .on_step = tell("transition ")});
    start_timer(one, 0, tell("timer "));
    loop::draw_before(tell("work "));
    loop::step();
    EXPECT_EQ(told, "work touch timer transition exit enter late ");
    loop::draw();
    EXPECT_EQ(loop::measure().objects, 1);
    EXPECT_EQ(loop::measure().draw_calls, 1);
}

TEST_F(the_loop, is_measured_by_the_names_of_what_runs) {
    // This clock moves only when work is called, which makes the figures exact. It is static so
    // that the function given to the profile can read it without a capture.
    static double now = 0;
    const auto work = [](double ms) { now += ms; };
    rectangle& one = create<rectangle>(10, 10);
    start_timer(one, 0, [&] {
        work(2);
        guarded("its part", [&] { work(15); });
    }, 4);
    loop::step();
    // This guard is entered before measuring starts and left before it stops, so it must not show
    // up in the figures.
    guarded("the switch", [&] {
        profile::start([] { return now; });
        loop::step();
        loop::step();
    });
    profile::stop();
    loop::step();

    const auto figures = profile::figures();
    ASSERT_GE(figures.size(), 3u);
    EXPECT_EQ(figures[0].name, "its part");
    EXPECT_EQ(figures[1].name, "timer");
    for (const auto& [name, calls, ms, longest_ms] : figures) {
        EXPECT_EQ(calls, 2) << name;
        EXPECT_LE(longest_ms, ms) << name;
        EXPECT_NE(name, "the switch") << "it began before";
    }
    // Two of the steps are measured. Each gives 15 ms to the inner part and 2 ms to the timer
    // itself: 2 × 15 = 30 and 2 × 2 = 4, with the longest first.
    EXPECT_EQ(figures[0].ms, 30);
    EXPECT_EQ(figures[1].ms, 4) << "without its part";
}

TEST_F(the_loop, stands_still_while_the_game_is_suspended) {
    rectangle& one = create<rectangle>(10, 10);
    one.touch = [this](const touch_event& e) {
        if (e.phase == touch_phase::cancelled) told += "cancelled ";
        return true;
    };
    events::listen(one, "system", [this](const event& e) { told += e.fields["type"].get<std::string>() + " "; });
    start_timer(one, 100, tell("timer "));
    touch::finger(touch_phase::began, 1, 0, 0);
    loop::step();
    loop::suspend();
    // These steps would be more than enough for the timer of 100 ms if game time went on.
    for (int i = 0; i < 60; ++i) loop::step();
    EXPECT_EQ(told, "cancelled applicationSuspend ");
    loop::resume(3600);
    // Game time knows only the one step before the suspension. The calendar and the steady clock
    // also count the 3600 seconds given to resume and the second spent stepping.
    EXPECT_NEAR(clock::game_ms(), step_ms, 0.01);
    EXPECT_EQ(clock::calendar(), 1'000'000 + 3601);
    EXPECT_GT(clock::steady_ms(), 3'601'000);
}

TEST_F(the_loop, takes_its_timers_along_when_it_stops) {
    start_timer(stage(), 20, tell("timer"));
    loop::stop();
    // The new loop also gives the destructor something to stop. A timer left over from the old one
    // would come due within the five steps and write to told.
    loop::start({.resources = paths::resources, .window = false, .width = 480, .height = 320});
    for (int i = 0; i < 5; ++i) loop::step();
    EXPECT_EQ(told, "");
}

TEST_F(the_loop, starts_as_it_is_told) {
    EXPECT_EQ(device::locale(), "de-AT");
    EXPECT_FALSE(device::simulator());
    const int first = random_int(1, 1000);
    // The loop was started with seed 5, so seeding with 5 again must repeat the first number.
    random_source().seed(5);
    EXPECT_EQ(random_int(1, 1000), first);
    EXPECT_EQ(clock::game_ms(), 0);
}

}  // namespace
