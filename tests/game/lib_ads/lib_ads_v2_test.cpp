// The mediator from its start to the reward, with networks and a server that the tests play.
#include "engine/sound.hpp"
#include "game/frame/services/consent.hpp"
#include "scripted_networks.hpp"
#include "tests/engine/small_server.hpp"

#include <gmock/gmock.h>

namespace {

using engine::json;

// A test usually settles the units, starts the mediator and then drives it in two ways: run() lets
// milliseconds go by for its timers, and tell() plays a plug-in's report. The outcome is read from
// the calls a scripted plug-in received and from the events that were heard.
class the_mediator : public scripted_networks {
protected:
    // The five fixed fields are written over more, so a test can add fields through it but cannot
    // replace these.
    static json unit(const char* provider, const char* kind, double priority, json more = json::object()) {
        more.update({{"p", provider}, {"pid", "unit"}, {"sid", "app"}, {"ty", kind}, {"pr", priority}});
        return more;
    }
    bool exit_room() { return mediator->interstitials.show_interstitial("exit_room"); }
    static void admob(const char* type, const char* status) { tell("AdmobEvent", "admob", type, status); }
    static void unityads(const char* type, const char* status) { tell("UnityAdsEvent", "unityads", type, status); }
};

TEST_F(the_mediator, shows_interstitials_where_and_as_often_as_allowed) {
    auto& first = network("admob");
    auto& second = network("kidoz");
    first.answers["is_interstitial_loaded"] = true;
    // The units stand in the reverse order of their priorities: admob with 1 is asked before kidoz
    // with 2, so the number decides and not the place in the list.
    settle(json::array({unit("kidoz", "interstitial", 2), unit("admob", "interstitial", 1)}));
    start();
    // Starting alone requests nothing; the first load comes from a timer within the next eight
    // seconds.
    EXPECT_EQ(called(first, "load_interstitial"), 0);
    run(8000);
    EXPECT_EQ(called(first, "load_interstitial"), 1);
    EXPECT_FALSE(exit_room());  // nothing has arrived; that moves on to the next network
    EXPECT_EQ(called(second, "load_interstitial"), 1);
    // With kidoz failing, the round comes back to admob, whose count of loads goes from 1 to 2.
    tell("KidozEvent", "kidoz", "interstitial", "failed");
    EXPECT_EQ(called(first, "load_interstitial"), 2);
    admob("interstitial", "loaded");

    EXPECT_FALSE(exit_room());  // never at the first opportunity
    EXPECT_FALSE(exit_room());  // nor in the first minute
    // Without other settings min_time_between_ads() is 60 seconds, so after this wait time is no
    // longer a reason to refuse.
    run(60'000);
    // An ad is loaded and the minute is over, so this refusal is due to the place.
    EXPECT_FALSE(mediator->interstitials.show_interstitial("entrance", true));
    // Asking must not show anything, which the count of 0 on the next line confirms.
    EXPECT_TRUE(mediator->interstitials.check_will_show_interstitial("exit_room"));
    EXPECT_EQ(called(first, "show_interstitial"), 0);
    EXPECT_TRUE(exit_room());
    EXPECT_EQ(called(first, "show_interstitial"), 1);
    // The time of the show itself is stored, before the plug-in has reported that the ad opened.
    EXPECT_EQ(mediator->data.get_data("last_suspend"), engine::clock::calendar());
    admob("interstitial", "opened");
    admob("interstitial", "closed");
    EXPECT_EQ(heard("interstitialClose"), 1);
    EXPECT_EQ(heard("analytics_event", {{"log_name", "ads_displayed_01"}}), 1);

    run(1100);
    // The next ad comes from kidoz. It has arrived, but only 1100 ms have gone by since the last
    // show, so the exit right after this is refused and the one a minute later is not.
    tell("KidozEvent", "kidoz", "interstitial", "loaded");
    EXPECT_FALSE(exit_room());
    run(60'000);
    EXPECT_TRUE(exit_room());
    EXPECT_EQ(called(second, "show_interstitial"), 1);
    EXPECT_THAT(errors, testing::IsEmpty());
}

// Here the number of scene changes decides, so the waits in between are long enough to take time
// out of the question.
TEST_F(the_mediator, shows_an_interstitial_after_some_changes_of_scene) {
    auto& plugin = network("admob");
    plugin.answers["is_interstitial_loaded"] = true;
    settle(json::array({unit("admob", "interstitial", 1, {{"s", 1}, {"cap", 9}})}));
    start();
    run(8000);
    auto& interstitials = mediator->interstitials;
    // Gives the number of the change that brought an ad, or 0 if eight changes in a row brought
    // none.
    const auto changes_until_one = [&](const char* place) {
        for (int changes = 1; changes < 9; ++changes)
            if (interstitials.change_scene(place)) return changes;
        return 0;
    };
    admob("interstitial", "loaded");
    EXPECT_EQ(changes_until_one("entrance"), 0);
    EXPECT_EQ(changes_until_one("exit_room"), 1);  // long due
    admob("interstitial", "closed");
    // 61 seconds get past the minute between ads. What is left is the count of changes: two are
    // refused and the third shows the ad, hence 3.
    run(61'000);
    admob("interstitial", "loaded");
    EXPECT_EQ(changes_until_one("exit_room"), 3);
    EXPECT_EQ(called(plugin, "show_interstitial"), 2);
}

// No plug-in has panels; a network of the game's own may.
class panel_network final : public ads_provider {
public:
    // Writes into the test's own string, so that string has to be there whenever the mediator
    // calls this network.
    explicit panel_network(std::string& calls) : calls_(calls) {}
    void init(const std::vector<ad_hook>&) override {}
    bool serves(const std::string& kind) const override { return kind == "panel"; }
    void load(const ad_hook&) override { calls_ += "load "; }
    void show(const ad_hook&) override { calls_ += "show "; }
    // The panel is shown later although this says no, so what counts for a panel is the reported
    // panel_event.
    bool is_ready(const ad_hook&) override { return false; }
    void hide(const ad_hook&, bool) override { calls_ += "hide "; }

private:
    std::string& calls_;
};

TEST_F(the_mediator, opens_a_panel_when_asked_and_not_right_after_a_full_screen) {
    std::string calls;
    // Has to be set before start(), so that the mediator can get its tavrin network from here.
    new_house_network = [&] { return std::make_unique<panel_network>(calls); };
    network("admob").answers["is_interstitial_loaded"] = true;
    settle(json::array({unit("tavrin", "panel", 1), unit("admob", "interstitial", 1, {{"s", 1}})}));
    start();
    auto& panels = mediator->panels;
    // The comma operators run in order: empty the record, act, then return a copy of what was
    // written meanwhile. Each expectation therefore sees the calls of its own step only.
    const auto calls_of = [&](auto act) { return calls.clear(), act(), calls; };
    // Plays the network's answer to a load, since panel_network itself raises no event.
    const auto answer = [](bool success) {
        engine::events::dispatch({"panel_event", {{"provider", "tavrin"}, {"action", "preload"}, {"success", success}}});
    };
    EXPECT_EQ(calls_of([&] { run(8000); }), "load ");
    // After a refusal, five minutes pass without another try.
    EXPECT_EQ(calls_of([&] { answer(false), run(300'000); }), "");  // until somebody wants one
    // No panel is there yet, so the wish to show one turns into a load.
    EXPECT_EQ(calls_of([&] { panels.show_panel(); }), "load ");
    // The panel arrives after it was hidden again, so it is kept and not shown. The next
    // show_panel() then needs no load.
    EXPECT_EQ(calls_of([&] { panels.hide_panel(), answer(true); }), "hide ");
    EXPECT_EQ(calls_of([&] { panels.show_panel(); }), "show ");

    admob("interstitial", "loaded");
    // A panel must not stay over or under a full-screen ad, so the interstitial takes it away
    // first.
    EXPECT_EQ(calls_of([&] { mediator->interstitials.show_interstitial("exit_room", false, true); }), "hide ");
    // No time passes between this call and the next one, which succeeds. It is the refused call
    // itself that uses up the block, not a timer.
    EXPECT_EQ(calls_of([&] { panels.show_panel(); }), "");
    EXPECT_EQ(calls_of([&] { panels.show_panel(); }), "show ");
    // The closure refers to the local string, so the hook is emptied before that string is gone.
    new_house_network.clear();
}

TEST_F(the_mediator, pays_for_a_video_once_and_only_when_it_was_watched) {
    auto& plugin = network("unityads");
    plugin.answers["is_video_loaded"] = true;
    settle(json::array({unit("unityads", "rewarded_video", 1, {{"cap", 9}})}));
    start();
    auto& videos = mediator->rewarded_videos;
    EXPECT_FALSE(videos.is_video_ready("packet_video"));
    run(6000);
    EXPECT_FALSE(videos.is_video_ready("packet_video"));  // what the plug-in held before isn't ours
    unityads("rewardedVideo", "loaded");
    EXPECT_EQ(heard("rewarded_video_event", {{"action", "preload"}, {"success", true}}), 1);

    // The first of the two final reports decides. Finished and then aborted is a success, aborted
    // and then finished is not, and the later report must not raise a second playback_ended.
    const struct {
        std::vector<const char*> reports;
        bool success;
    } cases[] = {{{"show_video_started", "show_video_finished", "show_video_aborted"}, true},
                 {{"show_video_started", "show_video_aborted", "show_video_finished"}, false}};
    for (const auto& [reports, success] : cases) {
        // The counts of 1 below are meant for one round, so the events of the round before have to
        // go.
        events.clear();
        ASSERT_TRUE(videos.is_video_ready("packet_video"));
        videos.show_video("packet_video");
        // The plug-in still answers that a video is loaded, but the one that was reported has been
        // used up by the show.
        EXPECT_FALSE(videos.is_video_ready("packet_video"));
        for (const char* report : reports) unityads("rewardedVideo", report);
        // Counted twice: here with any result, so that a second event with the opposite result
        // would be noticed, and below with the expected one.
        EXPECT_EQ(heard("rewarded_video_event", {{"action", "playback_ended"}}), 1);
        EXPECT_EQ(heard("rewarded_video_event", {{"action", "playback_ended"}, {"success", success}}), 1);
        // Time for the mediator to ask for the next video; the report after it makes the second
        // round's first check hold.
        run(200);
        unityads("rewardedVideo", "loaded");
    }
}

TEST_F(the_mediator, waits_longer_for_a_banner_after_the_first) {
    auto& plugin = network("admob");
    // Has to be switched on before start(), or there would be no banner to wait for.
    tavrin_settings.banners_disabled = false;
    settle(json::array({unit("admob", "banner", 1)}));
    start();
    run(1000);
    EXPECT_EQ(called(plugin, "load_banner"), 1);
    admob("banner", "loaded");
    mediator->restart_ads();
    // The first banner was requested within one second. After the restart 4.9 seconds are not
    // enough and 5.1 are, so the wait is about five seconds.
    run(4900);
    EXPECT_EQ(called(plugin, "load_banner"), 1);
    run(200);
    EXPECT_EQ(called(plugin, "load_banner"), 2);
}

TEST_F(the_mediator, tells_networks_when_the_game_pauses_and_ends) {
    auto& bridge = provide("tavrinLib");
    tavrin_settings.targetPlatform = "windows", tavrin_settings.ads_provider_mode = "fyber";
    // The units are given under the store's name here, which has to match targetPlatform above.
    settle({}, {{"s", {{"windows", json::array({unit("admob", "rewarded_video", 1)})}}}});
    start();
    run(6000);
    // On this bridge the first argument is the command word. There must have been a call already,
    // which the six seconds before the first use see to.
    const auto last_call = [&] { return bridge.calls.back().arguments[0]; };
    EXPECT_EQ(last_call(), "load_video");
    engine::loop::suspend();
    EXPECT_EQ(last_call(), "on_pause");
    engine::loop::resume(5);
    // Coming back sends more than one command; the last asks again whether a video is there, as
    // the answer may have changed meanwhile.
    EXPECT_EQ(last_call(), "isVideoLoaded");
    engine::events::dispatch({"system", {{"type", "applicationExit"}}});
    EXPECT_EQ(last_call(), "on_destroy");
    admob("rewardedVideo", "loaded");  // a game that only wrote its files goes on
    EXPECT_TRUE(mediator->rewarded_videos.is_video_ready(""));
}

// An ad's link leads out of the game; who comes back finds the ad still open.
TEST_F(the_mediator, keeps_the_game_silent_while_an_ad_is_open) {
    settle(json::array({unit("admob", "interstitial", 1)}));
    network("admob");
    start();
    tavrin_settings.targetPlatform = "itunes";
    const auto music = engine::audio::play("sfx/classroom/planets_switch_1.ogg", {.loops = -1});
    // Sound counts as heard if the position in the music moves on while the time runs.
    const auto heard_in = [&](double ms) {
        const double before = engine::audio::position(music);
        run(ms);
        return engine::audio::position(music) != before;
    };
    ASSERT_TRUE(heard_in(100));
    admob("interstitial", "opened");
    EXPECT_FALSE(heard_in(100));
    // Resuming the game would normally bring the sound back, but the ad has not been closed yet,
    // so the silence has to last.
    engine::loop::suspend();
    engine::loop::resume(5);
    EXPECT_FALSE(heard_in(100));
    admob("interstitial", "closed");
    // The sound returns with a delay: nothing for 900 ms after the close, but it is back before
    // 1150 ms have passed.
    EXPECT_FALSE(heard_in(900));
    run(150);
    EXPECT_TRUE(heard_in(100));
}

// A cap belongs to a place. Views are stored as times, and those older than a day are dropped when
// they are counted. In the first case 90000 seconds is more than the 86400 of a day, so 2 of the 3
// are kept, and a cap of 3 still allows one more.
TEST_F(the_mediator, offers_a_video_no_more_often_than_its_place_allows) {
    network("unityads").answers["is_video_loaded"] = true;
    const struct {
        json caps;
        std::vector<int> ages;  // of earlier views, in seconds
        bool ready;
        // "yesterday" is no time and goes when the views are counted. With a cap of "0" or "many"
        // nothing has to be counted, so it stays: 1 with no ages, 2 with one. A view of exactly
        // 3600 seconds ago no longer counts for the hour but is still kept for the day.
        int kept;               // views, once they have been counted
    } cases[] = {
        {{{"shows_per_day", 3}}, {90000, 5000, 100}, true, 2},
        {{{"shows_per_day", "2"}}, {5000, 100}, false, 2},
        {{{"shows_per_hour", 1}}, {3500}, false, 1},
        {{{"shows_per_hour", 1}}, {3600}, true, 1},
        {{{"shows_per_hour", "0"}}, {}, false, 1},
        {{{"shows_per_hour", "many"}}, {1}, true, 2},
    };
    for (const auto& [caps, ages, ready, kept] : cases) {
        const auto now = engine::clock::calendar();
        json views = json::array({"yesterday"});
        for (const int age : ages) views.push_back(now - age);
        // The caps travel as JSON text inside the unit and not as an object, hence the dump().
        settle(json::array({unit("unityads", "rewarded_video", 1, {{"par", json{{"packet_video", caps}}.dump()}})}));
        utils::saveTable({{"packet_video", views}, {"last_update", now}}, "lib_ads_data.json");
        start();
        run(6000);
        unityads("rewardedVideo", "loaded");
        // Has to be asked before the size is read, since asking is what drops the old views.
        EXPECT_EQ(mediator->rewarded_videos.is_video_ready("packet_video"), ready) << caps << views;
        EXPECT_EQ(mediator->data.get_data("packet_video").size(), kept) << caps << views;
        // This place has no cap, so a refusal above comes from the place and not from the network
        // having no video.
        EXPECT_TRUE(mediator->rewarded_videos.is_video_ready("get_coins_video")) << caps;
    }
}

TEST_F(the_mediator, asks_the_next_network_until_one_has_a_video) {
    auto& first = network("superawesome");
    auto& second = network("unityads");
    // Priority 0 would come first, but without a plug-in those units are passed over and the unit
    // with 1 gets the first request.
    settle(json::array({unit("superawesome2", "rewarded_video", 1), unit("unityads", "rewarded_video", 2), unit("superawesome", "rewarded_video", 0),
                        unit("kidoz", "rewarded_video", 0)}));  // the last two have no plug-in here
    start();
    run(7000);
    EXPECT_EQ(called(first, "load_video"), 1);
    tell("SuperawesomeEvent", "superawesome", "rewardedVideo", "noads");
    run(200);
    EXPECT_EQ(called(second, "load_video"), 1);
    tell("SuperawesomeEvent", "superawesome", "rewardedVideo", "loaded");  // too late
    unityads("rewardedVideo", "noads");
    // Once both networks have refused, the round rests: after 44 seconds there is no new request,
    // after another 61 there is one, and it goes to the first network again.
    run(44'000);
    EXPECT_EQ(called(first, "load_video"), 1);
    run(61'000);
    EXPECT_EQ(called(first, "load_video"), 2);
}

TEST_F(the_mediator, sends_nothing_before_the_consent) {
    auto& plugin = network("admob");
    int asked = 0;
    small_server server([&](const std::string&) { return ++asked, small_server::ok("{}"); });
    tavrin_settings.network_mode = "http://", tavrin_settings.hosts["ads_settings"] = server.host;
    bool consent = false;
    // The hook reads the local variable anew at each call, so changing that variable later is all
    // it takes to give the consent.
    services::lib_cmp.can_display_ads = [&] { return consent; };
    settle(json::array({unit("admob", "interstitial", 1)}));
    start();
    run(30'000);
    EXPECT_FALSE(exit_room());
    EXPECT_TRUE(plugin.calls.empty());
    EXPECT_EQ(asked, 0);
    EXPECT_FALSE(utils::fileExists("adid.json"));
    consent = true;
    // The first call after the consent still has no ad to show; the settings are requested and the
    // plug-in is started within the next half second.
    EXPECT_FALSE(exit_room());
    run(500);
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(called(plugin, "init"), 1);
}

TEST_F(the_mediator, takes_settings_that_fit_and_keeps_the_old_ones_otherwise) {
    // The reply names kidoz while the settled unit names admob, so a load at kidoz proves that the
    // reply is in use. The numbers inside par look like the mediator's own records, and the
    // network must be asked in spite of them.
    const json fresh = {{"a", "zenkoschool"}, {"h", "exit_shop"}, {"tba", "5"},
                        {"s", {{"play", json::array({unit("kidoz", "interstitial", 1, {{"par", R"({"displayed": 99, "last_try": 9e99})"}})})}}}};
    // One unit without its id is enough to have the whole reply refused.
    json without_id = fresh;
    without_id["s"]["play"][0].erase("pid");
    const struct {
        const char* name;
        std::string reply;
        // A reply that arrived whole is noted even if it was refused; one cut off on the way is
        // not. That last case promises 999 bytes and sends a single one.
        bool taken, noted;
    } cases[] = {{"fresh", small_server::ok(fresh.dump()), true, true},
                 {"other app", small_server::ok(R"({"a": "x", "s": {"play": []}})"), false, true},
                 {"no id", small_server::ok(without_id.dump()), false, true},
                 {"no JSON", small_server::ok("<html>[[["), false, true},
                 {"wrong types", small_server::ok(R"({"a": "zenkoschool", "s": {"play": [1, null]}, "h": 5})"), false, true},
                 {"cut off", "HTTP/1.1 200 OK\r\nContent-Length: 999\r\n\r\n{", false, false}};
    for (const auto& [name, reply, taken, noted] : cases) {
        std::string asked;
        small_server server([&, &reply = reply](const std::string& path) { return asked = path, reply; });
        tavrin_settings.network_mode = "http://", tavrin_settings.hosts["ads_settings"] = server.host;
        settle(json::array({unit("admob", "interstitial", 1, {{"v", 7}})}));
        // Emptied for each case, or the last_update noted in the round before would make the
        // cut-off reply look noted too.
        utils::saveTable(json::object(), "lib_ads_data.json");
        auto& plugin = network("kidoz");
        tavrin_settings.admob_mediation = taken;
        events.clear();
        start();
        run(500);
        // The 7 from the settled unit comes back as version=7, and the space and colon in the
        // build's date are escaped as %20 and %3A.
        EXPECT_EQ(asked, "/ads/get_settings_v3.php?app=zenkoschool&store=play&version=7&app_version=1.40&app_version_string=1.40"
                         "&build=28.11.2022%2012%3A30&as=0" + std::string(taken ? "&med=1" : ""));
        EXPECT_EQ(heard("lib_ads_v2_event", {{"result", "initialized"}}), 1) << name;
        // The reply has "5" as text and it is taken as a number; otherwise the 60 seconds stay.
        EXPECT_EQ(mediator->min_time_between_ads(), taken ? 5 : 60) << name;
        EXPECT_EQ(mediator->data.get_data("last_update").is_number(), noted) << name;
        run(9000);
        EXPECT_EQ(called(plugin, "load_interstitial"), taken) << name;
    }
    EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(the_mediator, hurries_for_developers_only) {
    std::string asked;
    small_server server([&](const std::string& path) { return asked = path, small_server::ok("{}"); });
    for (const bool debug : {false, true}) {
        tavrin_settings.debug = debug;
        auto& plugin = network("admob");
        plugin.answers["is_interstitial_loaded"] = true;
        settle(json::array({unit("admob", "interstitial", 1, {{"s", 1}})}));
        asked.clear();
        // Built by hand and not by start(), because the parameters have to be in place before any
        // time runs.
        mediator = std::make_unique<lib_ads_v2>();
        mediator->set_debug_params({{"interstitial_preload_after_time", 2}, {"change_scene_max_counter", 0},
                                    {"download_settings_url", "http://" + server.host + "/mine"}});
        run(4000);
        admob("interstitial", "loaded");
        // Four seconds are enough only with the shortened preload time of 2. Without debug the
        // same parameters are given and none of the three has an effect.
        EXPECT_EQ(called(plugin, "load_interstitial"), debug);
        EXPECT_EQ(mediator->interstitials.change_scene("exit_room"), debug);
        EXPECT_EQ(asked, debug ? "/mine" : "");
    }
}

TEST_F(the_mediator, starts_anew_after_a_long_absence_only) {
    settle(json::array({unit("admob", "interstitial", 1)}));
    start();
    const auto starts = [this] { return heard("lib_ads_v2_event", {{"phase", "pre_init"}}); };
    // An hour is the limit and does not itself count as long: after 3600 seconds the first start
    // is still the only one, after 3602 there is a second.
    for (const auto& [away, expected] : {std::pair{3600.0, 1}, {3602.0, 2}}) {
        engine::loop::suspend();
        engine::loop::resume(away);
        run(100);
        EXPECT_EQ(starts(), expected) << away;
    }
}

// As shipped on a desktop: no plug-in, no server.
TEST_F(the_mediator, is_quiet_for_an_hour_without_any_network) {
    start();
    for (int minute = 0; minute < 60; ++minute) {
        run(60'000);
        EXPECT_FALSE(mediator->interstitials.check_will_show_interstitial("exit_room"));
        EXPECT_FALSE(exit_room());
        EXPECT_FALSE(mediator->rewarded_videos.is_video_ready("packet_video"));
        // Called although nothing is ready; even so it must raise no rewarded_video_event, as the
        // count after the loop shows.
        mediator->rewarded_videos.show_video("packet_video");
    }
    EXPECT_EQ(heard("rewarded_video_event"), 0);
    EXPECT_EQ(heard("analytics_event"), 0);
    EXPECT_FALSE(utils::fileExists("adid.json"));
    EXPECT_THAT(errors, testing::IsEmpty());
}

}  // namespace
