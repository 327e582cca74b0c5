// Reminders as a phone gets them, from a plug-in that tests have written.
#include "engine/device.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/lib_notification.hpp"
#include "game/services/load.hpp"
#include "tests/game/scripted_plugin.hpp"
#include "tests/game/windowless.hpp"

#include <gmock/gmock.h>

namespace {

using engine::json;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

constexpr double hour = 3600;

// Scripted plug-ins play the phone's side. The helpers replay the log of calls made to them rather
// than ask the library what it has set.
class reminders : public windowless {
protected:
    reminders() {
        start_engine({.calendar = 1'700'000'000, .locale = "en"});
        online::load();
        begin("play");
        engine::events::listen(ears, "lib_notification_event", [this](const engine::event& event) { heard.push_back(event.fields); });
    }
    // Plug-ins, settings and session are global and outlive the fixture; left as they are, they
    // would reach the next test.
    ~reminders() override {
        for (const char* name : {"plugin.tavrin.notifications_v2", "plugin.itunes.notifications", "android.permissions"})
            plugins::provide(name, nullptr);
        load_settings({});
        session = {};
    }

    // Starts the game's side afresh for one store. A test may call it again for another; phone
    // then points at that store's plug-in, and pending() replays its calls.
    void begin(const std::string& store) {
        load_settings({.store = store});
        load_constants();
        session = {};
        session.notifications = true;
        session.first_run = engine::clock::calendar();
        utils::set_language(1);
        lib_notification::load();
        phone = &scripted_plugin::provide(store == "itunes" ? "plugin.itunes.notifications" : "plugin.tavrin.notifications_v2");
    }
    // Call it before lib_notification::init(). The permission is denied until the test changes
    // is_granted through the returned reference.
    scripted_plugin& guarded_phone() {
        auto& permissions = scripted_plugin::provide("android.permissions");
        permissions.answers["is_granted"] = false;
        return permissions;
    }

    // What the phone has been told since it last forgot everything.
    std::vector<json> pending() const {
        // Replays the calls in order: ten schedules, a cancel and ten more schedules leave ten,
        // not twenty. Other operations, clear_notifications among them, change nothing here.
        std::vector<json> all;
        for (const auto& [operation, arguments] : phone->calls) {
            if (operation.starts_with("cancel")) all.clear();
            if (operation.starts_with("schedule")) all.push_back(arguments);
        }
        return all;
    }
    // In hours, so 21600 seconds come out as 6. Each entry needs a delay for this.
    std::vector<double> delays() const {
        std::vector<double> all;
        for (const json& one : pending()) all.push_back(one["delay"].get<double>() / hour);
        return all;
    }
    // A set holds equal texts once, so a size below that of pending() means that texts repeat.
    std::set<std::string> texts() const {
        std::set<std::string> all;
        for (const json& one : pending()) all.insert(one["text"]);
        return all;
    }

    scripted_plugin* phone = nullptr;
    engine::mortal ears;
    std::vector<json> heard;
};

TEST_F(reminders, come_ever_later_each_with_its_own_text_in_the_players_language) {
    EXPECT_TRUE(lib_notification::init());
    run(50);
    EXPECT_THAT(delays(), ElementsAre(1, 6, 12, 24, 48, 72, 96, 120, 144, 168));
    EXPECT_THAT(texts(), SizeIs(10));
    EXPECT_TRUE(texts().contains("Can you help me finish a puzzle?"));

    // Nothing is registered by hand here: the change of language alone sets the reminders anew.
    // Were the English ones not cancelled first, more than ten texts would be found.
    utils::set_language(4);
    EXPECT_THAT(texts(), SizeIs(10));
    EXPECT_TRUE(texts().contains("Wie weit kommen wir heil von der Schule weg?"));

    tavrin_settings.push_notifications_duplicates = true;
    tavrin_settings.notifications[0].disabled = true;
    lib_notification::register_notifications();
    // Sixteen reminders share nine texts, so seven repeat one that is already there.
    EXPECT_THAT(pending(), SizeIs(16));
    EXPECT_THAT(texts(), SizeIs(9));

    session.notifications = false;
    lib_notification::cancel_notifications();
    EXPECT_FALSE(lib_notification::register_notifications());
    EXPECT_THAT(pending(), IsEmpty());
}

TEST_F(reminders, begin_anew_after_a_long_absence) {
    lib_notification::init();
    run(50);
    // Taken after the first ten are set, so that the comparisons below count just the calls made
    // since.
    const auto told = phone->calls.size();
    engine::loop::suspend();
    // The absence is in seconds, and the two tries lie on either side of half an hour, 1800. The
    // longer one costs one cancel and ten schedules.
    engine::loop::resume(1799);
    EXPECT_EQ(phone->calls.size(), told);
    engine::loop::suspend();
    engine::loop::resume(1801);
    EXPECT_EQ(phone->calls.size(), told + 11) << "all are forgotten, and ten set anew";
    EXPECT_THAT(pending(), SizeIs(10));
}

TEST_F(reminders, wait_for_the_permission_of_the_phone) {
    auto& permissions = guarded_phone();
    // A listener for request shows that the library has put the question to the phone.
    const auto asked = [&] { return permissions.listeners.contains("request"); };
    EXPECT_FALSE(lib_notification::init());  // nobody is asked in the first minute …
    EXPECT_FALSE(asked());
    EXPECT_TRUE(session.notifications);
    lib_notification::init({.user_initiated = true});  // … unless it was the player's wish
    ASSERT_TRUE(asked());

    permissions.tell("request", {{"never_ask_again", true}});
    EXPECT_FALSE(session.notifications);
    EXPECT_TRUE(engine::device::answer_alert(1));
    ASSERT_THAT(heard, SizeIs(1));
    EXPECT_EQ(heard[0]["has_permission"], false);
    EXPECT_THAT(pending(), IsEmpty());

    session.notifications = true;
    lib_notification::init({.user_initiated = true});
    // The answer told next is an empty object, so the grant must be readable from is_granted by
    // then.
    permissions.answers["is_granted"] = true;
    permissions.tell("request", json::object());
    run(50);
    EXPECT_TRUE(session.notifications);
    EXPECT_TRUE(lib_notification::initialized());
    EXPECT_THAT(pending(), SizeIs(10));
}

TEST_F(reminders, are_asked_for_by_the_game_itself_once_it_has_run_for_a_while) {
    auto& permissions = guarded_phone();
    tavrin_settings.fo_delay_notification = 100;
    // 61 seconds are past the first minute but short of the 100 set above. After 40 more, at 101,
    // the same call asks.
    run(61'000);
    lib_notification::init();
    EXPECT_FALSE(permissions.listeners.contains("request"));
    run(40'000);
    lib_notification::init();
    EXPECT_TRUE(permissions.listeners.contains("request"));
}

TEST_F(reminders, begin_late_on_a_store_that_wants_it_so) {
    begin("itunes");
    EXPECT_FALSE(lib_notification::init());
    // run() counts milliseconds: at 179 seconds init() still refuses, at 181 the library is
    // initialised.
    run(179'000);
    EXPECT_FALSE(lib_notification::init());
    run(2000);
    EXPECT_TRUE(lib_notification::initialized()) << "nobody has to ask for it again";
    run(1100);
    ASSERT_THAT(pending(), SizeIs(9));
    EXPECT_EQ(pending()[0]["seconds"], hour);
    EXPECT_EQ(pending()[0]["options"]["badge"], 1);
    EXPECT_TRUE(session.notifications_alert_shown);
}

TEST_F(reminders, ask_the_phone_when_the_child_has_been_there_for_a_while) {
    auto& permissions = guarded_phone();
    tavrin_settings.fo_delay_notification = 90;
    lib_notification::init();
    // init() isn't repeated here: the one call at the start waits by itself and asks between 89
    // and 91 seconds.
    run(89'000);
    EXPECT_FALSE(permissions.listeners.contains("request"));
    run(2000);
    EXPECT_TRUE(permissions.listeners.contains("request"));
}

TEST_F(reminders, tell_of_the_albums_next_packet_while_the_player_is_away) {
    tavrin_settings.push_notifications_smart = true;
    lib_database::init();
    // Makes the next packet due in 3600 seconds. The reminder below is set for 3900, five minutes
    // after it.
    lib_database::set_data("album", "last_time", engine::clock::calendar() - def_constants.album_free_packet_time + 3600);
    lib_notification::init();
    engine::loop::suspend();
    // back() of an empty vector is undefined, so the test has to stop here if nothing is pending.
    ASSERT_FALSE(pending().empty());
    EXPECT_EQ(pending().back(), json({{"text", "A free packet of cards is waiting for you!"}, {"delay", 3900}, {"group", "smart"}, {"tag", "album_pack"}}));
    engine::loop::resume(10);
    EXPECT_EQ(phone->calls.back().operation, "clear_notifications");
    EXPECT_EQ(phone->calls.back().arguments, json({{"group", "smart"}}));
    EXPECT_TRUE(lib_notification::set_notification({.text = "now or never"}).is_null()) << "nobody said when";

    begin("itunes");  // which couldn't take back that one alone
    // begin() has loaded the settings again, so the smart reminders are switched on once more;
    // otherwise an empty list would prove nothing.
    tavrin_settings.push_notifications_smart = true, tavrin_settings.push_notifications_delay.reset();
    lib_notification::init();
    engine::loop::suspend();
    EXPECT_THAT(pending(), IsEmpty());
}

}  // namespace
