/*
 * Checks that the save survives kills, errors, damage, a full disk and a wrong clock. Changes are
 * made through `lib_database` inside a launch, which runs in a forked child, and are compared with
 * what `save_file` reads back from disk. The documents folder stays the same throughout a test, so
 * each launch finds what the last one left. Time is moved by running the loop, by resuming after a
 * pause, or by changing `calendar` between launches.
 */
#include "game/frame/lib_database.hpp"

#include <sys/resource.h>

#include <csignal>

#include "engine/device.hpp"
#include "engine/events.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/utils.hpp"
#include "tests/game/frame/launches.hpp"

using engine::json;

namespace {

class the_save : public launches {
protected:
    // Reads the file anew, past the values held in memory, and gives null for a place that doesn't
    // exist.
    static json stored(const char* place) { return save_file::read().value(json::json_pointer(place), json()); }

    // How often the file was written, as it says itself.
    static int writes() {
        // Writing goes on in the background, so it has to finish before the file is read. The
        // count is put together from two bytes, the higher first: 1 and 2 give 258. The casts keep
        // bytes from 128 up from turning negative.
        engine::files::finish_writing();
        const auto file = read("zenko_school.db");
        return static_cast<unsigned char>(file[26]) << 8 | static_cast<unsigned char>(file[27]);
    }
};

TEST_F(the_save, is_written_once_a_second_after_the_last_change) {
    launch([] {
        run(started);
        const int before = writes();
        for (int i = 0; i < 10; ++i) {
            run(100);
            lib_database::inc_data("stats", "coins", 1);
        }
        // The last change was made just now, so one step short of a second nothing may be written
        // yet. Two steps later all ten changes are there in a single write: 10 coins at the start
        // and 10 more.
        run(1000 - engine::step_ms);
        EXPECT_EQ(writes(), before);
        run(2 * engine::step_ms);
        EXPECT_EQ(writes(), before + 1);
        EXPECT_EQ(stored("/stats/coins"), 20);
        run(2000);
        EXPECT_EQ(writes(), before + 1);
        // Changes every 100 ms for four seconds never leave the pause of a second, so this write
        // comes from the upper limit on waiting.
        for (int i = 0; i < 40; ++i) run(100), lib_database::inc_data("stats", "coins", 1);
        EXPECT_EQ(writes(), before + 2) << "who never pauses loses no more than three seconds";
    });
}

// Price and goods must reach the disk together. A purchase is written as soon as `buy` returns,
// without the usual second of waiting.
TEST_F(the_save, never_holds_half_a_purchase) {
    const auto buy_an_owl = [] { lib_database::save_owned_item("characters", "coins", "character_7"); };
    const auto state = [](const json& coins, const json& owned) {
        EXPECT_EQ(stored("/stats/coins"), coins);
        EXPECT_EQ(stored("/owned_items/characters/coins/character_7/owned"), owned);
    };
    launch([] { run(started); });

    launch([&] {  // killed in the middle
        run(started);
        lib_database::buy(4, [&] {
            buy_an_owl();
            // Within the purchase the file still shows the old state, even though the owl has been
            // added in memory.
            state(10, nullptr);
        });
        state(6, true);
        // A killed launch doesn't close the game, so what the parent finds afterwards was written
        // by the purchase itself.
        engine::files::finish_writing();
    }, true);
    state(6, true);

    launch([&] {  // something goes wrong in the middle
        run(started);
        // The exception reaches the caller and the potion added before it is taken back. A price
        // above the balance returns false without calling the function.
        EXPECT_THROW(lib_database::buy(5, [] {
            lib_database::inc_potions_qty("potion_1");
            throw std::runtime_error("no potion");
        }), std::runtime_error);
        EXPECT_FALSE(lib_database::buy(7, [] { FAIL() << "there are 6 coins"; }));
        EXPECT_EQ(lib_database::coins(), 6);
        EXPECT_EQ(lib_database::get_potions_qty("potion_1"), 0);
    });
    state(6, true);
}

TEST_F(the_save, keeps_counts_and_coins_above_zero_and_tells_of_them) {
    launch([] {
        run(started);
        std::vector<json> told;
        engine::mortal listener;
        for (const char* name : {"interface_event", "analytics_event"})
            engine::events::listen(listener, name, [&](const engine::event& event) { told.push_back(event.fields); });

        const auto update = [](int coins) { return json{{"action", "update_coins"}, {"value", coins}}; };
        lib_database::set_stats_data("coins", 7);
        lib_database::inc_data("stats", "coins", 5);
        lib_database::set_stats_data("coins", 12, {.skip_event = true});
        lib_database::inc_data("stats", "coins", -20);
        // Setting a value reports only the new balance, while earning also logs the gain, and does
        // so first. The silent change reports nothing, and 12 - 20 stops at 0.
        EXPECT_EQ(told, (std::vector<json>{
                            update(7),
                            {{"log_name", "earn_virtual_currency"},
                             {"log_params", {{"virtual_currency_name", "coins"}, {"value", 5}}}},
                            update(12),
                            update(0)}));

        EXPECT_EQ(lib_database::inc_potions_qty("ingredient_2", -1), 0);
        EXPECT_EQ(lib_database::inc_potions_qty("ingredient_2", 3), 3);
        EXPECT_EQ(lib_database::inc_minis_qty(14), 1);
        // A number and its text form are the same key.
        EXPECT_EQ(lib_database::get_minis_qty("14"), 1);

        lib_database::set_room_data("hall", "clock", 3);
        EXPECT_EQ(lib_database::get_room_data("hall", "clock"), 3);
        EXPECT_EQ(lib_database::get_room_data("gym", "clock"), nullptr);
        lib_database::set_data("minis_hatching_place", 2, {{"mini_id", 14}});
        // Storing null removes the entry, so the place ends up as an empty object.
        lib_database::set_data("minis_hatching_place", 2, nullptr);
        EXPECT_EQ(lib_database::data()["minis_hatching_place"], json::object());
    });
}

TEST_F(the_save, that_lacks_its_parts_is_followed_by_a_new_one) {
    std::filesystem::create_directories(documents());
    // Valid but incomplete: the 99 coins aren't carried over, and the game begins with its usual
    // 10.
    save_file::write({{"stats", {{"coins", 99}}}});
    launch([] {
        run(started);
        EXPECT_EQ(lib_database::coins(), 10);
    });
    EXPECT_EQ(stored("/owned_items"), json::object());
}

TEST_F(the_save, survives_any_flipped_bit) {
    launch([] {
        run(started);
        lib_database::set_stats_data("coins", 42);
    });
    const std::string whole = read("zenko_school.db");
    // Flips one bit at a time: in each of the first 100 bytes, then in every 97th to keep the test
    // short. As 97 is one more than a multiple of 8, the bit moves on by one with each step. The
    // result may be old or empty, but it must be an object.
    for (std::size_t byte = 0; byte < whole.size(); byte += byte < 100 ? 1 : 97) {
        std::string damaged = whole;
        damaged[byte] ^= static_cast<char>(1 << byte % 8);
        write("zenko_school.db", damaged);
        const json save = save_file::read();
        EXPECT_TRUE(save.is_object()) << byte;
    }
}

// No file may grow: what a full disk answers to every write.
class a_full_disk : public the_save {
protected:
    // Ignoring the signal is needed because it would otherwise end the process; this way the write
    // just fails. Only the soft limit is lowered, so the process can raise it again later. Called
    // in the child, it leaves the test process alone.
    static void limit(rlim_t bytes) {
        std::signal(SIGXFSZ, SIG_IGN);
        const rlimit most{bytes, RLIM_INFINITY};
        setrlimit(RLIMIT_FSIZE, &most);
    }
};

TEST_F(a_full_disk, is_told_once_and_everything_is_kept_until_there_is_room) {
    before = [] { limit(0); };
    launch([&] {
        run(started);
        lib_database::set_stats_data("coins", 33);
        run(1100);
        engine::files::finish_writing();           // the disk has its own pace
        run(1100);
        const bool no_hall_here = engine::device::answer_alert(1);
        // Two alerts come one after the other. Once both are answered, none may return while the
        // writes go on failing.
        EXPECT_TRUE(no_hall_here && engine::device::answer_alert(1));
        run(3000);
        EXPECT_FALSE(engine::device::alert_shown());
        // Nothing changes after this, so the 33 coins must still be waiting to be written. The
        // launch ends as killed, which rules out that closing the game saved them.
        limit(RLIM_INFINITY);
        run(1100);
        engine::files::finish_writing();
    }, true);
    EXPECT_EQ(stored("/stats/coins"), 33);
    EXPECT_TRUE(exists("app_state.json")) << "else the next start asks which game to play";
}

TEST_F(a_full_disk, costs_no_save_that_is_damaged_or_missing) {
    launch([] {
        run(started);
        lib_database::set_stats_data("coins", 42);
    });
    for (const bool missing : {false, true}) {
        if (missing) std::filesystem::remove(documents() / "zenko_school.db");
        else write("zenko_school.db", "damaged");
        before = [] { limit(0); };
        // Nothing can be written here, so the 42 coins have to come from what else lies on the
        // disk. The launch after it, with room again, shows that the failed start didn't spoil
        // that source.
        launch([] {
            run(started);
            EXPECT_EQ(lib_database::coins(), 42);
        });
        before = [] {};
        launch([] {
            run(started);
            EXPECT_EQ(lib_database::coins(), 42);
        });
        EXPECT_EQ(stored("/stats/coins"), 42);
    }
}

class rents : public launches {
protected:
    static bool rented() { return lib_database::is_item_rented("clothes", "hats", 7); }
};

TEST_F(rents, end_after_their_hours_and_say_so) {
    launch([] {
        run(started);
        lib_database::save_rented_item("clothes", "hats", 7);
        // Hats are rented for 8 hours and pets for 12. The end is counted from the current
        // calendar time.
        EXPECT_EQ(lib_database::rented_item_end_time("clothes", "hats", "7"), engine::clock::calendar() + 8 * 3600);
        lib_database::save_rented_item("pets", "cat", 1);
        EXPECT_EQ(lib_database::rented_item_end_time("pets", "cat", 1), engine::clock::calendar() + 12 * 3600);
    });

    // Ten seconds before the hat's end. Starting and 8 seconds of running reach about 8.8, so it
    // is still rented; 4 more pass the end.
    calendar += 8 * 3600 - 10;
    launch([] {  // armed again in a later launch
        run(started);
        int ended = 0;
        engine::mortal listener;
        engine::events::listen(listener, "rented_item_event", [&](const engine::event&) {
            ++ended;
            // By the time the event arrives the rent is already over.
            EXPECT_FALSE(rented());
        });
        run(8000);
        EXPECT_TRUE(rented());
        run(4000);
        EXPECT_EQ(ended, 1);
        EXPECT_EQ(lib_database::rented_item_end_time("clothes", "hats", 7), 0);
        EXPECT_TRUE(lib_database::is_item_rented("pets", "cat", 1));

        engine::loop::suspend();
        // Four hours more pass the end of the cat's 12, and its event must come with the resume.
        engine::loop::resume(4 * 3600);
        EXPECT_EQ(ended, 2) << "while nobody was looking";
        EXPECT_FALSE(lib_database::is_item_rented("pets", "cat", 1));
    });
}

TEST_F(rents, start_afresh_once_when_the_clock_was_set_back) {
    launch([] {
        run(started);
        lib_database::save_rented_item("clothes", "hats", 7);
    });
    calendar -= 86'400;
    const auto end = calendar + 8 * 3600;
    // A day back, the rent begins again with its full 8 hours. The first round goes on to hour 4,
    // still rented; the second starts at hour 5 with the same end and goes on to hour 9, when it
    // is over.
    for (const int hours : {0, 5}) {
        calendar += hours * 3600;
        launch([end] {
            run(started);
            EXPECT_NEAR(double(lib_database::rented_item_end_time("clothes", "hats", 7)), double(end), 2);
            engine::loop::suspend();
            engine::loop::resume(4 * 3600);
            EXPECT_EQ(rented(), engine::clock::calendar() < end);
        });
    }
    // Starts at hour 5 again, before the time last seen. The ended rent must not come back.
    launch([] {
        run(started);
        EXPECT_FALSE(rented());
    });
}

TEST_F(rents, outlive_a_clock_that_is_wrong_for_a_while) {
    const auto end = calendar + 8 * 3600;
    launch([] {
        run(started);
        lib_database::save_rented_item("clothes", "hats", 7);
    });
    const auto right = calendar + 3600;
    // One clock stands a minute after the start of 1970, the other almost 16 years ahead. The rent
    // counts as running under the first and as over under the second, but once the time is right
    // again the original end must hold.
    for (const std::int64_t wrong : {std::int64_t(60), right + 500'000'000}) {
        calendar = wrong;
        launch([wrong, right] {
            run(started);
            EXPECT_EQ(rented(), wrong < right);
        });
        calendar = right;
        launch([end] {
            run(started);
            EXPECT_NEAR(double(lib_database::rented_item_end_time("clothes", "hats", 7)), double(end), 2);
        });
    }
}

}  // namespace
