// The game's ties to the world outside, with a server on this machine and plug-ins that tests have written.
#include "engine/device.hpp"
#include "engine/files.hpp"
#include "engine/step.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/lib_firebase.hpp"
#include "game/services/lib_remote_config.hpp"
#include "game/services/lib_singular.hpp"
#include "tests/engine/small_server.hpp"
#include "tests/game/scripted_plugin.hpp"
#include "tests/game/windowless.hpp"

#include <gmock/gmock.h>

namespace {

using engine::json;
using testing::ElementsAre;

// Checks what the game fetches from and reports to the outside: remote configuration, analytics,
// error reports and the counting of ads. Configuration tests let a request run against a small
// server, or none, and look at tavrin_settings and at the events gathered in heard. The other
// tests put a scripted plug-in in place and read the calls that reach it, or play its answer with
// tell. Plug-ins and settings are shared by the whole process, so the destructor resets them for
// the next test.
class online : public windowless {
protected:
    online() {
        start_engine();
        load_settings({.store = "play"});
        tavrin_settings.network_mode = "http://";
        engine::events::listen(ears, "remote_config_event", [this](const engine::event& event) { heard.push_back(event.fields); });
    }
    ~online() override {
        for (const char* name : {"plugin.tavrin.firebase", "plugin.tavrin.singular"}) plugins::provide(name, nullptr);
        load_settings({});
    }
    // Server and request live only as long as this call, so the 500 ms have to suffice for asking,
    // answering and parsing. Each call enters its own server as host, and that entry points
    // nowhere afterwards.
    void ask(small_server::reply answer) {
        small_server server(std::move(answer));
        tavrin_settings.hosts["config"] = server.host;
        remote_config_request request;
        request.get_config();
        run(500);
    }
    engine::mortal ears;
    std::vector<json> heard;
};

TEST_F(online, remote_values_of_every_kind_are_understood) {
    std::string asked;
    ask([&](const std::string& path) {
        asked = path;
        // One value of each kind: a number, a word, a number as text, a text that is no number,
        // and two names that are also settings but not for a server to set.
        return small_server::ok(R"({"success": true, "xp": 1, "mg": "true", "es_i": "3", "es_x": "many", "xmas": 1, "debug": 1, "sku": "x"})");
    });
    EXPECT_EQ(asked, "/c/tavrin_rc.php?a=zenkoschool&s=play&v=1.40&vs=1.40&b=28.11.2022%2012%3A30&as=0");
    EXPECT_TRUE(tavrin_settings.show_crosspromo_icon);
    EXPECT_FALSE(tavrin_settings.more_tavrin_games);  // only "1" is on
    EXPECT_EQ(tavrin_settings.exit_shop_interstitial_cnt, 3);
    // A value that is no number gives 0, whereas a key that is missing, as es_ph is here, gives
    // the default of 99.
    EXPECT_EQ(tavrin_settings.exit_shop_crosspromo_cnt, 0);
    EXPECT_EQ(tavrin_settings.exit_shop_max_per_hour, 99);
    EXPECT_FALSE(tavrin_settings.debug);              // what a server sends reaches nothing else
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0]["status"], "refresh");
    EXPECT_EQ(heard[0]["response"]["xmas"], 1);
}

TEST_F(online, a_remote_configuration_that_fails_changes_nothing) {
    const struct {
        const char *reply, *info;
    } cases[] = {{"HTTP/1.1 500 Oh\r\nContent-Length: 0\r\n\r\n", "bad response code: 500"},
                 {"HTTP/1.1 200 OK\r\nContent-Length: 17\r\n\r\n{\"success\":false}", "unsuccessful config response"},
                 {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n<html>[[[", "unsuccessful config response"}};
    for (const auto& [reply, info] : cases) {
        heard.clear();
        ask([reply = reply](const std::string&) { return std::string(reply); });
        ASSERT_EQ(heard.size(), 1u) << info;
        EXPECT_EQ(heard[0]["info"], info);
        // Parsing any reply would have set this to 99 even without its key, so a value of zero
        // shows that nothing was parsed.
        EXPECT_FALSE(tavrin_settings.exit_shop_max_per_hour);
    }
    EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(online, christmas_comes_by_the_calendar_where_no_server_is_named) {
    const struct {
        int year, month, day;
        // The season lasts from 1 December to 6 January; the dates stand on both sides of each
        // end, and one lies far away in summer.
        const char* xmas;
    } cases[] = {{2026, 11, 30, "0"}, {2026, 12, 1, "1"}, {2026, 12, 31, "1"}, {2027, 1, 6, "1"}, {2027, 1, 7, "0"}, {2027, 7, 1, "0"}};
    for (const auto& [year, month, day, xmas] : cases) {
        // tm counts months from 0 and years from 1900, and -1 leaves it to mktime to find out
        // about summer time. Noon keeps the date clear of midnight.
        std::tm noon{.tm_hour = 12, .tm_mday = day, .tm_mon = month - 1, .tm_year = year - 1900, .tm_isdst = -1};
        engine::clock::start(false, std::mktime(&noon));
        heard.clear();
        remote_config_request request;
        request.get_config();
        // No time has been run since the request, so the event must have been sent from within
        // get_config.
        ASSERT_EQ(heard.size(), 1u) << "at once, since what is loaded next asks for the season";
        EXPECT_EQ(heard[0]["status"], "refresh");
        EXPECT_EQ(heard[0]["response"]["xmas"], xmas) << month << '-' << day;
    }
}

TEST_F(online, a_remote_value_can_be_excluded_or_have_a_default_of_this_build) {
    tavrin_settings.exit_shop_show_delay_default_value = 30;
    tavrin_settings.rateDialog = true;
    // The second list names settings, not the server's short keys. The 0 for rd would switch
    // rateDialog off and es_ph would set 5 per hour, but both are left out; "soon" is no number,
    // so the delay falls back to 30.
    lib_remote_config::parse_config({{"es_d", "soon"}, {"rd", 0}, {"es_ph", 5}}, {"rateDialog", "exit_shop_max_per_hour"});
    EXPECT_EQ(tavrin_settings.exit_shop_show_delay, 30);
    EXPECT_TRUE(tavrin_settings.rateDialog);
    EXPECT_FALSE(tavrin_settings.exit_shop_max_per_hour);
    // An excluded setting is missing from the event too, so listeners don't take it for changed.
    // at() throws if no event has come, which makes the plain index after it valid.
    EXPECT_FALSE(heard.at(0).contains("rateDialog") || heard[0].contains("exit_shop_max_per_hour"));
}

TEST_F(online, analytics_and_error_reports_leave_the_game_by_the_plug_in) {
    const auto sent = [](const scripted_plugin& plugin) {
        json all = json::array();
        // Each call becomes a pair of operation and arguments, so that the whole sequence can be
        // compared with one JSON text.
        for (const auto& [operation, arguments] : plugin.calls) all.push_back({operation, arguments});
        return all;
    };
    lib_firebase::carry_analytics();
    auto& plugin = scripted_plugin::provide("plugin.tavrin.firebase");
    utils::init_firebase_analytics();
    // An event with parameters goes out as LogEvent_typed, one without any as LogEvent.
    utils::logEvent("earn_coin", {{"coins", {{"value", "5"}, {"kind", "string"}}}});
    utils::logEvent("exit_game", json::object());
    utils::logScreen("scene_hall");
    utils::unhandledErrorListener({"a broken vase", ""});
    ASSERT_EQ(plugin.calls.size(), 5u);
    EXPECT_EQ(plugin.calls.back().operation, "LogError");
    EXPECT_NE(plugin.calls.back().arguments[0].get<std::string>().find("a broken vase"), std::string::npos);
    // The report may hold more than the message, so it is only searched for it and then removed
    // before the exact comparison.
    plugin.calls.pop_back();
    EXPECT_EQ(sent(plugin), json::parse(R"([["init", []], ["LogEvent_typed", ["earn_coin", {"coins": {"value": "5", "kind": "string"}}]], ["LogEvent", ["exit_game", {}]],
        ["LogScreen", ["scene_hall"]]])"));
}

TEST_F(online, a_fetch_answers_once_whoever_is_first) {
    std::vector<std::string> answers;
    const auto note = [&](const std::string& status, const std::string& why) { answers.push_back(status + why); };
    // Without a plug-in the answer is a failure, given at once, and a value asked for is null.
    lib_firebase::fetch_remote_config(note);
    EXPECT_THAT(answers, ElementsAre("failed"));
    EXPECT_EQ(lib_firebase::get_remote_config_value("time_between_ads", "integer"), json());

    auto& plugin = scripted_plugin::provide("plugin.tavrin.firebase");
    answers.clear();
    lib_firebase::fetch_remote_config_with_timeout(note, 5);
    // The timeout is in seconds: after 5.1 the failure has been told, and the success that comes
    // later must not be passed on.
    run(5100);
    plugin.tell("fetch_remote_config", "success");
    EXPECT_THAT(answers, ElementsAre("failedfetch timeout"));

    answers.clear();
    tavrin_settings.firebase_remote_config_timeout = 5;
    // Without a number the timeout comes from the settings. Here success arrives after 1 second,
    // and the 6 more seconds run past the timeout without a second answer.
    lib_firebase::fetch_remote_config_with_timeout(note);
    run(1000);
    plugin.tell("fetch_remote_config", "success");
    run(6000);
    EXPECT_THAT(answers, ElementsAre("success"));
}

TEST_F(online, a_desktop_counts_for_attribution_and_sends_nothing) {
    engine::device::start("en", true, true);
    auto& plugin = scripted_plugin::provide("plugin.tavrin.singular");
    lib_singular::init();
    engine::events::dispatch({"video_event", {{"action", "displayed"}, {"provider", "admob"}}});
    // The ad is counted in the saved table although the plug-in hears nothing, not even a call
    // from init.
    EXPECT_EQ(utils::loadTable("singular.json")["ads_counter"]["cnt"], 1);
    EXPECT_THAT(plugin.calls, testing::IsEmpty());
}

TEST_F(online, attribution_hears_of_the_first_start_and_of_milestones_once) {
    const auto displayed = [](const char* provider) {
        engine::events::dispatch({"interstitial_event", {{"action", "displayed"}, {"provider", provider}}});
    };
    const auto names = [](const scripted_plugin& plugin) {
        std::vector<std::string> all;
        // Leaves out calls such as the one made by init, so that only the logged events are
        // compared.
        for (const auto& [operation, arguments] : plugin.calls)
            if (operation == "log_event") all.push_back(arguments["name"]);
        return all;
    };
    auto& first = scripted_plugin::provide("plugin.tavrin.singular");
    lib_singular::init();
    EXPECT_EQ(first.calls.front().arguments["limit_data_sharing"], "true");
    displayed("admob");
    displayed("tavrin");
    // The first ad reaches the milestone 01 and, being from another network, is also told as
    // ad_displayed. The house's own ad counts as the second but is told by neither name.
    EXPECT_THAT(names(first), ElementsAre("first_open", "ads_displayed_01", "ad_displayed"));

    // A new plug-in with an empty list of calls and another init stand for the second start; the
    // saved table remains.
    auto& second = scripted_plugin::provide("plugin.tavrin.singular");
    lib_singular::init();
    for (int i = 0; i < 4; ++i) displayed("tavrin");
    // The count goes on from 2, so four more ads make 3, 4, 5 and 6, and only the fifth is a
    // milestone. first_open doesn't come again.
    EXPECT_THAT(names(second), ElementsAre("ads_displayed_05"));
}

}  // namespace
