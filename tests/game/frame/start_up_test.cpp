/*
 * Launches the game over and over, with files of the documents folder written, damaged, moved or
 * removed in between, and checks what the next start makes of them. What one launch hands to the
 * next is in these files. The body given to launch() calls run(started) before it looks at the
 * game; what must be in place earlier, such as listeners, goes into `before`, which stays set for
 * later launches until it is replaced.
 */
#include "tests/game/frame/launches.hpp"

#include <csignal>
#include <fstream>

#include "engine/device.hpp"
#include "engine/events.hpp"
#include "engine/scenes.hpp"
#include "engine/timers.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/services/ui.hpp"
#include "game/frame/session.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/utils/key_value_files.hpp"

using engine::json;

namespace {

class start : public launches {};

TEST_F(start, the_first_time_makes_the_session_of_the_device) {
    before = [] {
        static engine::mortal listener;
        services::lib_loading_screen.new_loading = [](const services::loading_params& params) {
            EXPECT_FLOAT_EQ(params.start_progress, 0.3f);
            return std::function<void()>();
        };
        engine::events::listen(listener, "loading_progress", [](const engine::event& event) {
            EXPECT_EQ(event.fields, json({{"time", 750}, {"progress", 0}}));
        });
    };
    launch([] {
        run(started);
        const auto file = json::parse(read("session.dat"));
        EXPECT_EQ(file["music_volume"], 0.35);
        EXPECT_EQ(file["video_ads"], false);
        // Index 4 is German, as the title read below shows.
        EXPECT_EQ(file["language_index"], 4);
        EXPECT_EQ(file["active_days"], 1);
        EXPECT_EQ(file["first_run"], 1'700'000'000);
        EXPECT_TRUE(is_first_run);
        EXPECT_EQ(utils::get_text("title", "settings"), "Einstellungen");
    });
    locale = "fr";
    launch([] {
        run(started);
        // The device now says French, but the language saved by the first launch wins.
        EXPECT_EQ(session.language_index, 4);
        EXPECT_TRUE(is_first_run) << "nobody has seen the hall yet";
    });
    // The same stamp as in the first launch, but alone in the file: that counts as a game from
    // earlier, though there is still no hall.
    write("session.dat", R"({"first_run": 1700000000})");
    launch([] {
        run(started);
        EXPECT_FALSE(is_first_run) << "an earlier game";
    });
    engine::files::remove(engine::files::folder::documents, "session.dat");
    write("hall", R"({"items": {}})");
    launch([] {
        run(started);
        EXPECT_FALSE(is_first_run) << "only the session is lost";
    });
}

TEST_F(start, welcomes_who_was_away) {
    // Seconds away, and the event expected. More than 300 are needed, and a clock that went back
    // gives nothing. The hours are rounded: 9000 s are 2.5 hours and give 3, 301 s give 0. In
    // these cases "log" is the next power of two that isn't smaller: 1, 4 and 8.
    struct {
        int seconds;
        json event;
    } const cases[] = {
        {300, nullptr},
        {301, {{"hours", "0 hours"}, {"log", "1 hours"}}},
        {9000, {{"hours", "3 hours"}, {"log", "4 hours"}}},
        {28'800, {{"hours", "8 hours"}, {"log", "8 hours"}}},
        {-50, nullptr},
    };
    for (const auto& [seconds, expected] : cases) {
        // Leaves a fresh welcome_time for each case, from which the calendar is then moved on.
        launch([] { run(started); });
        const auto left = json::parse(read("session.dat"))["welcome_time"].get<std::int64_t>();
        calendar = left + seconds;
        before = [] {
            static engine::mortal listener;
            engine::events::listen(listener, "analytics_event", [](const engine::event& event) {
                // The event can come before the body has a chance to listen, so its parameters are
                // left in this string for the body to read.
                if (event.fields["log_name"] == "welcome_back") utils::error_description = event.fields["log_params"].dump();
            });
        };
        launch([seconds = seconds, &expected = expected] {
            run(started);
            const auto& seen = utils::error_description;
            // No event leaves the string empty, which becomes a null json and so equals the
            // nullptr in the table.
            EXPECT_EQ(seen.empty() ? json() : json::parse(seen), expected) << seconds;
        });
        // Otherwise the first launch of the next case would run with this listener too.
        before = [] {};
    }
}

TEST_F(start, goes_on_with_damaged_files_and_keeps_them_aside) {
    launch([] {
        run(started);
        lib_database::set_stats_data("coins", 42);
        utils::rateDialog();
    });
    const auto session_before = read("session.dat");

    // Cut off in the middle of a key. The 2 can still be made out, but the value expected below is
    // the copy's 1.
    write("options.data", "rate_dialog_choice<=>2~rate_dia");
    launch([] {
        run(started);
        utils::rateDialog();
        EXPECT_EQ(utils::load_key_values("options.data").value()["rate_dialog_choice"], "1") << "its copy takes over";
        EXPECT_EQ(lib_database::coins(), 42);
    });
    EXPECT_EQ(read("options.data.damaged"), "rate_dialog_choice<=>2~rate_dia");

    // Half a session: the volume is back at its default 0.35, while the coins are untouched, as
    // they are kept in the save.
    write("session.dat", session_before.substr(0, 60));
    launch([] {
        run(started);
        EXPECT_EQ(session.music_volume, 0.35);
        EXPECT_EQ(lib_database::coins(), 42);
    });
    EXPECT_EQ(read("session.dat.damaged"), session_before.substr(0, 60));

    const auto save = read("zenko_school.db");
    // The new beginning is as long as the ten characters it replaces, so only the content is
    // wrong, not the size.
    write("zenko_school.db", "not a save" + save.substr(10));
    launch([] {
        run(started);
        EXPECT_EQ(lib_database::coins(), 42) << "its copy takes over";
    });
    EXPECT_EQ(read("zenko_school.db.damaged"), "not a save" + save.substr(10));
}

TEST_F(start, tells_once_where_a_save_is_kept_that_nobody_can_read) {
    struct hall : engine::scene {
        void create(const json&) override {}
    };
    // An empty hall, so that the start has a scene to go to.
    before = [] { engine::scenes::define("scene_hall", [] { return std::make_unique<hall>(); }); };
    launch([] { run(started); });
    // The copy is spoilt too, so there is nothing to fall back on and a new game begins with its
    // 10 coins.
    for (const char* name : {"zenko_school.db", "zenko_school.copy"}) write(name, "damaged");
    launch([] {
        run(started);
        EXPECT_EQ(lib_database::coins(), 10);
        EXPECT_TRUE(engine::device::answer_alert(1));
        EXPECT_FALSE(engine::device::alert_shown());
    });
    for (const char* name : {"zenko_school.db.damaged", "zenko_school.copy.damaged"}) EXPECT_EQ(read(name), "damaged");
    launch([] {
        // The bad files were moved aside by the launch before, so this one has nothing to tell.
        run(started);
        EXPECT_FALSE(engine::device::alert_shown());
    });
}

// Its rights are wrong, a scanner has it: here it leads nowhere, which stops also those who may read everything.
TEST_F(start, waits_for_each_file_that_cannot_be_read_now) {
    launch([] {
        run(started);
        lib_database::set_stats_data("coins", 42);
        // The other two files in the list below are made by the launch itself; these must exist
        // before they can be moved away.
        for (const char* name : {"hall", "characters_data.json"}) utils::saveTable({"as it was"}, name);
    });
    for (const char* name : {"hall", "characters_data.json", "session.dat", "zenko_school.db"}) {
        const auto file = documents() / name;
        std::filesystem::rename(file, root / "elsewhere");
        // A link to itself can't be opened by anyone, whatever their rights.
        std::filesystem::create_symlink(file, file);
        launch([&] {
            run(started);
            ASSERT_TRUE(engine::device::answer_alert(1)) << name;
            ASSERT_TRUE(engine::device::alert_shown()) << "it still can't be read";
            // Renaming replaces the link itself, so the true file is back and the next answer lets
            // the start go on.
            std::filesystem::rename(root / "elsewhere", file);
            engine::device::answer_alert(1);
            run(started);
            EXPECT_EQ(lib_database::coins(), 42);
            EXPECT_EQ(utils::loadTable("hall"), json({"as it was"}));
        });
        // A file that can't be read just now isn't damaged: it must stay in its place under its
        // own name.
        EXPECT_FALSE(exists(std::string(name) + ".damaged"));
    }
}

TEST_F(start, saves_when_the_terminal_is_closed) {
    launch([] {
        run(started);
        lib_database::set_stats_data("coins", 42);
        static engine::mortal terminal;
        // The signal arrives while the loop is running. The coins were set without instant_save,
        // so they reach the file only if closing saves them.
        engine::start_timer(terminal, 50, [] { std::raise(SIGHUP); });
        engine::loop::run();
    });
    EXPECT_EQ(save_file::read()["stats"]["coins"], 42);
}

TEST_F(start, goes_on_with_absurd_files) {
    // The first number barely fits into 64 bits, the second into no integer type. Neither may cost
    // the good value beside them: sound is still read as true.
    write("session.dat", R"({"welcome_time": -9.2e18, "language_index": 1e300, "sound": true})");
    // Well formed, but nested so deeply that reading it by plain recursion could use up the stack.
    // It has to load as null.
    write("characters_data.json", std::string(200'000, '[') + std::string(200'000, ']'));
    // A folder where a file belongs, and not an empty one, so a simple remove or rename can't
    // clear it away.
    std::filesystem::create_directories(documents() / "options.data" / "in the way");
    launch([] {
        run(started);
        EXPECT_TRUE(session.sound);
        EXPECT_EQ(utils::loadTable("characters_data.json"), nullptr);
        utils::rateDialog();
    });
    EXPECT_TRUE(read("options.data").starts_with("rate_dialog_"));
}

// A save came back with the phone's backup; the stamp of the first start didn't.
class start_with_a_restored_game : public launches {
protected:
    start_with_a_restored_game() {
        launch([] {
            run(started);
            lib_database::set_stats_data("coins", 42, {.instant_save = true});
        });
        write("hall", "{}");
        write("mail/old/message.txt", "Dear developers");
        std::filesystem::create_directory(documents() / "photos");
        // Written by a plain stream and not by write(), as files the game knows nothing of. They
        // must outlive a new game.
        for (const char* players_own : {"diary.txt", "photos/cat.png"}) std::ofstream(documents() / players_own) << "mine";
        // Without this stamp beside a save, the next launch takes the game for a restored one and
        // asks.
        std::filesystem::remove(documents() / "app_state.json");
    }

    // An empty `keep` means that the question mustn't come. Otherwise it is the answer given: true
    // goes on with the 42 coins, false starts anew with 10.
    void launch_answering(std::optional<bool> keep, int coins) {
        before = [keep] {
            services::restored_game.ask = [keep](const json& save, const std::function<void(bool)>& answer) {
                EXPECT_EQ(save["stats"]["coins"], 42);
                if (keep) answer(*keep);
                else ADD_FAILURE() << "there is no question";
            };
        };
        launch([coins] {
            run(started);
            EXPECT_EQ(lib_database::coins(), coins);
        });
    }
};

TEST_F(start_with_a_restored_game, goes_on_with_it) {
    launch_answering(true, 42);
    EXPECT_TRUE(exists("hall") && exists("app_state.json"));
    // The first answer left an app_state.json behind, which keeps the question from coming again.
    launch_answering({}, 42);  // asked once
}

TEST_F(start_with_a_restored_game, leaves_nothing_of_it_for_a_new_one) {
    launch_answering(false, 10);
    // The mail folder goes as well, not just the message in it, while photos stays because of the
    // player's picture.
    EXPECT_FALSE(exists("hall") || std::filesystem::exists(documents() / "mail"));
    EXPECT_TRUE(exists("diary.txt") && exists("photos/cat.png"));
    EXPECT_TRUE(exists("app_state.json"));
}

TEST_F(start_with_a_restored_game, knows_its_own_files_also_without_their_list) {
    std::filesystem::remove(documents() / "made_files.txt");
    write("art_drawing_snapshot_1_7.png", "");
    // Removed once more after the write, so that no list names the picture and it must be known by
    // its file name.
    std::filesystem::remove(documents() / "made_files.txt");
    launch_answering(false, 10);
    EXPECT_FALSE(exists("hall") || exists("art_drawing_snapshot_1_7.png"));
    EXPECT_TRUE(exists("diary.txt") && exists("photos/cat.png"));
}

TEST_F(start_with_a_restored_game, does_not_ask_in_a_store_to_which_the_save_has_moved) {
    settings.store = "itunes";
    launch_answering({}, 42);
    // Back in the first store there is no question either: the launch under itunes has settled it.
    settings.store = "play";
    launch_answering({}, 42);
}

TEST_F(start, under_another_store_goes_on_without_a_question) {
    settings.store = "windows";
    launch([] { run(started); });
    settings.store = "play";
    before = [] {
        services::restored_game.ask = [](const json&, const std::function<void(bool)>&) { ADD_FAILURE() << "asked"; };
    };
    launch([] { run(started); });
}

TEST_F(start_with_a_restored_game, takes_an_unreadable_stamp_for_a_stamp) {
    // Cut off, but its being there is enough to prevent the question, and the launch writes a
    // whole one in its place.
    write("app_state.json", "{\"first_");
    launch_answering({}, 42);
    EXPECT_TRUE(json::parse(read("app_state.json")).contains("first_run"));
}

}  // namespace
