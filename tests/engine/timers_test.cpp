/*
 * Drives timers through the stepped game clock and compares the rounded times at which they fired.
 * The clock moves by a sixtieth of a second, so these times come out as 17, 33, 50, 67, 83, 100
 * and so on. start() ties a timer to the fixture's owner and notes the time before it runs the
 * extra callback.
 */
#include "engine/timers.hpp"

#include "engine/guard.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

struct thing : mortal {};

class a_timer : public stepping {
protected:
    // Starts one that notes when it fires.
    timer start(double delay, int iterations = 1, std::function<void()> also = [] {}) {
        const auto note = [=, this] { fired.push_back(std::lround(clock::game_ms())), also(); };
        return start_timer(*owner, delay, note, iterations);
    }
    std::unique_ptr<thing> owner = std::make_unique<thing>();
    std::vector<long> fired;
};

TEST_F(a_timer, fires_in_the_first_step_at_or_after_its_time) {
    start(0);
    start(100);
    start(101);
    run(200);
    EXPECT_EQ(fired, (std::vector<long>{17, 100, 117}));
}

TEST_F(a_timer, of_no_delay_started_in_a_callback_waits_for_the_next_step) {
    start(0, 1, [this] { start(0); });
    run(100);
    EXPECT_EQ(fired, (std::vector<long>{17, 33}));
}

TEST_F(a_timer, keeps_its_beat_and_ends_after_its_iterations) {
    timer three = start(25, 3);
    run(200);
    // A beat counts from the last due time, not from the late firing: from 33 the second would be
    // due at 58 and come at 67.
    EXPECT_EQ(fired, (std::vector<long>{33, 50, 83}));  // due at 25, 50 and 75
    EXPECT_TRUE(three.expired());

    fired.clear();
    timer endless = start(1, 0);
    run(100);
    EXPECT_EQ(fired.size(), 6u);
    endless.cancel();
}

TEST_F(a_timer, changes_its_own_next_delay_while_it_fires) {
    timer growing;
    double delay = 50;
    // Sets the wait that follows this very firing: 50, then 100, 200 and 400 more make 150, 350
    // and 750; the 800 set last makes 1550.
    growing = start(delay, 0, [&] { growing.set_interval(delay *= 2); });
    run(800);
    EXPECT_EQ(fired, (std::vector<long>{50, 150, 350, 750}));
    growing.set_interval(50);  // the next one stands
    run(800);
    EXPECT_EQ(fired[4], 1550);
}

TEST_F(a_timer, that_was_cancelled_never_fires) {
    timer second;
    // Captured by reference, as second is started only on the next line. Both are due in the same
    // step.
    start(50, 1, [&] { second.cancel(); });
    second = start(50);
    timer third = start(1000);
    third.cancel();
    third.resume();
    third.set_remaining(10);
    run(2000);
    EXPECT_EQ(fired.size(), 1u);
    EXPECT_TRUE(third.expired());
}

TEST_F(a_timer, ends_with_its_owner) {
    start(50, 0, [&] { bury(std::move(owner)); });
    start(50);
    run(500);
    EXPECT_EQ(fired.size(), 1u);
}

TEST_F(a_timer, can_be_paused_and_moved) {
    timer one = start(100);
    run(50);
    one.pause();
    run(1000);
    EXPECT_TRUE(one.paused());
    EXPECT_NEAR(one.remaining(), 50, 0.1);
    one.resume();
    run(33);
    EXPECT_TRUE(fired.empty());
    one.set_remaining(200);
    run(500);
    // Resumed at 1050, two steps bring it to 1083, and 200 from there make 1283.
    EXPECT_EQ(fired, (std::vector<long>{1283}));
}

TEST_F(a_timer, lasts_for_days) {
    constexpr double three_days = 3 * 24 * 3600 * 1000.0;
    timer long_one = start(three_days);
    run(1000);
    EXPECT_NEAR(long_one.remaining(), three_days - 1000, 0.1);
    long_one.set_remaining(16);
    run(17);
    EXPECT_EQ(fired.size(), 1u);
}

TEST_F(a_timer, with_an_error_repeats_all_the_same) {
    int errors = 0;
    set_error_listener([&](const error_report& report) {
        errors += report.trace == "timer\n";
        return true;
    });
    start(50, 2, [] { throw std::runtime_error("oops"); });
    run(200);
    // The listener refers to the local errors, so it has to go before the test returns.
    set_error_listener({});
    EXPECT_EQ(fired.size(), 2u);
    EXPECT_EQ(errors, 2);
}

}  // namespace
