/*
 * Tests what keeps the engine upright while objects die and code fails: references, closures,
 * callbacks, guarded calls and events. Objects are handed to bury, which makes them count as dead
 * at once, while their memory lasts until the graveyard is emptied. Several tests change things
 * from inside the very call that is running, as a game does when a handler removes its own object.
 */
#include "engine/life.hpp"

#include <gtest/gtest.h>

#include "engine/callback.hpp"
#include "engine/events.hpp"
#include "engine/guard.hpp"
#include "engine/while_alive.hpp"

using namespace engine;

namespace {

struct thing : mortal {};

TEST(a_ref, reads_empty_once_its_object_is_buried_while_the_memory_lasts) {
    auto made = std::make_unique<thing>();
    ref<thing> held = *made;
    ref<mortal> base = held;
    bury(std::move(made));
    EXPECT_FALSE(held);
    EXPECT_EQ(base, nullptr);
    // The memory is still there at this point, so it is the reference that refuses, not a crash.
    EXPECT_THROW(*held, std::logic_error);
    empty_graveyard();
    EXPECT_FALSE(held);
}

TEST(a_closure_of_two_objects, runs_only_while_both_live) {
    auto box = std::make_unique<thing>();
    thing ball;
    std::function<int(int)> count = while_alive(*box, ball, [](int n) { return n; });
    EXPECT_EQ(count(5), 5);
    bury(std::move(box));
    // A closure that no longer runs returns the default value of its result type, 0 for int.
    EXPECT_EQ(count(5), 0);
    empty_graveyard();
}

TEST(a_callback, may_replace_itself_while_it_runs) {
    callback<int(int)> slot;
    EXPECT_EQ(slot(1), 0);
    slot = [&slot, kept = std::string(100, 'x')](int n) {
        // The assignment replaces the closure that is running, yet kept is read after it: 1 + 100
        // = 101. The old closure must therefore last until it returns.
        slot = [](int n) { return n; };
        return n + static_cast<int>(kept.size());
    };
    EXPECT_EQ(slot(1), 101);
    EXPECT_EQ(slot(1), 1);
}

TEST(an_error, is_reported_with_what_the_engine_was_doing) {
    std::vector<error_report> reports;
    set_error_listener([&](const error_report& report) {
        reports.push_back(report);
        // A listener that throws must not break the guard that is reporting: the second guarded
        // call still returns false, and the third report still arrives.
        if (reports.size() == 2) throw std::runtime_error("the listener fails too");
        return true;
    });
    const bool fine = guarded("outer", [] {
        EXPECT_FALSE(guarded("inner", [] { throw std::out_of_range("no such hero"); }));
        EXPECT_FALSE(guarded("inner", [] { throw 1; }));
        report_error("just saying");
    });
    // The listener refers to the local reports, so it has to go before the test ends.
    set_error_listener({});
    EXPECT_TRUE(fine);
    ASSERT_EQ(reports.size(), 3u);
    EXPECT_EQ(reports[0].message, "std::out_of_range: no such hero");
    // The trace names the innermost guard first. The third report is made outside of both inner
    // guards and names only the outer one.
    EXPECT_EQ(reports[0].trace, "inner\nouter\n");
    EXPECT_EQ(reports[2].trace, "outer\n");
}

class an_event : public testing::Test {
protected:
    void listen(thing& who, const std::string& name, std::function<void()> action = [] {}) {
        // The name is noted before the action runs, so it is there even if the action throws.
        events::listen(who, "coins", [=, this](const event&) { heard += name, action(); });
    }
    void dispatch() { events::dispatch({"coins"}); }
    std::unique_ptr<thing> first = std::make_unique<thing>(), second = std::make_unique<thing>();
    std::string heard;
};

TEST_F(an_event, reaches_its_listeners_in_the_order_of_joining) {
    listen(*first, "a");
    listen(*second, "b");
    listen(*first, "c");  // replaces "a"
    dispatch();
    events::forget(*second, "coins");
    dispatch();
    // Joining again moves the first listener behind the second: the first round gives "bc", the
    // round without the second "c".
    EXPECT_EQ(heard, "bcc");
}

TEST_F(an_event, allows_joining_and_leaving_and_errors_meanwhile) {
    thing late;
    // The first listener leaves, kills the second before its turn, adds a third and then throws.
    // The running round gives "a!" only, and the newcomer is heard from the next round on.
    listen(*first, "a", [&] {
        events::forget(*first, "coins");
        bury(std::move(second));
        listen(late, "late");
        throw std::runtime_error("oops");
    });
    listen(*second, "b");
    set_error_listener([&](auto&) { heard += "!"; return true; });
    dispatch();
    EXPECT_EQ(heard, "a!");
    dispatch();
    EXPECT_EQ(heard, "a!late");
    set_error_listener({});
}

}  // namespace
