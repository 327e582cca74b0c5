// How the networks' plug-ins are spoken to, by the table.
#include "game/lib_ads/network_adapter.hpp"

#include "engine/files.hpp"
#include "game/lib_ads/call_values.hpp"
#include "game/lib_ads/lib_ads_utils.hpp"
#include "scripted_networks.hpp"

#include <gmock/gmock.h>

namespace {

using engine::json;

// An adapter is driven directly here, without the mediator. What goes out is read from the calls a
// scripted plug-in or bridge has noted, and what comes back from the events the adapter raises
// when the plug-in reports.
class networks : public scripted_networks {
protected:
    networks() {
        // These are the adapter's own events. They are collected beside those the base fixture
        // already keeps, so that heard() can count them.
        for (const char* name : {"interstitial_event", "video_event", "banner_event", "panel_event", "native_ad_event"})
            engine::events::listen(ears, name, [this](const engine::event& event) { events.push_back(event); });
    }
    // Each id has a letter of its own, so an expected call shows which of them was passed and in
    // which position.
    static ad_hook unit(const char* kind) {
        return ad_hook({{"p", "x"}, {"pid", "P"}, {"sid", "S"}, {"tid", "T"}, {"ty", kind}, {"pr", 1}, {"banner_width", "wide"}});
    }
    // One text for all calls in their order, each followed by a space. That is why the expected
    // texts end with a space too.
    static std::string written(const scripted_plugin& plugin) {
        std::string calls;
        for (const auto& [operation, arguments] : plugin.calls) calls += operation + arguments.dump() + ' ';
        return calls;
    }
};

// Each row gives the complete talk with one plug-in, so a call too many, one missing or one in the
// wrong order fails as well as a wrong argument.
TEST_F(networks, are_told_what_each_needs) {
    const struct {
        const char *provider, *kind, *calls;
    } cases[] = {
        {"adcolony", "interstitial", R"(init["P",["S"],false,false] set_test_mode[false] load_interstitial["S","P"] show_interstitial[] )"},
        {"applovin", "rewarded_video", R"(init[false,false] set_test_mode[false] load_video["S"] is_video_loaded["S"] show_video["S"] )"},
        {"avocarrot", "banner", R"(init[false] load_banner["P","top","small"] )"},
        {"chartboost", "interstitial", R"(init["P","S"] load[] isLoaded[] show[] )"},
        {"inmobi", "interstitial", R"(load_interstitial["P"] show_interstitial["P"] )"},  // without its account it isn't started
        {"ironsource", "interstitial", R"(set_banners_enabled[false] init["P",false,false,false,true,true,false] )"
                                       R"(set_auto_banner_sticker[true,2] load_interstitial["S"] is_interstitial_loaded["S"] show_interstitial["S"] )"},
        {"mobvista", "interstitial_video", R"(load_skippable_video["S"] show_skippable_video[] )"},
        {"onemobile", "banner", R"(init["P"] load_banner["P","S","top","small"] )"},
        {"vungle", "rewarded_video", R"(init["P",["S"],false,false,true,true] load_video["S"] is_video_loaded["S"] show_video["S"] )"},
    };
    for (const auto& [provider, kind, calls] : cases) {
        auto& plugin = network(provider);
        // The plug-ins differ in the name of this question, so all three names get a yes. Without
        // it, those that are asked before a show would not go on to show.
        for (const char* ready : {"is_video_loaded", "is_interstitial_loaded", "isLoaded"}) plugin.answers[ready] = true;
        network_adapter adapter(provider);
        adapter.init({unit(kind)});
        // A second init must do nothing: the rows have the calls of one only.
        adapter.init({unit(kind)});
        adapter.load(unit(kind));
        // A banner has no separate show step in these rows; its load is the last call.
        if (std::string(kind) != "banner") adapter.show(unit(kind));
        EXPECT_EQ(written(plugin), calls) << provider;
    }
    EXPECT_THAT(errors, testing::IsEmpty());
}

// Its function takes the plug-in's calls as command words.
TEST_F(networks, are_reached_by_the_makers_bridge_in_some_stores) {
    // The last three system events are part of each row. For the fyber banner, hide() gives the
    // first destroy_banner and the system events together one more, while chartboost on itunes
    // isn't reached by the bridge at all and its row stays empty.
    const struct {
        const char *provider, *store, *kind, *calls;
    } cases[] = {
        {"admob", "windows", "interstitial",
         R"(Admob["load_interstitial","P","production","child_directed",""] Admob["isLoaded","","","",""] )"
         R"(Admob["show_interstitial"] Admob["on_pause"] Admob["on_resume"] Admob["isVideoLoaded","","","",""] )"
         R"(Admob["on_destroy"] )"},
        {"admob", "windows", "banner",
         R"(Admob["load_banner","P","production","child_directed","","","top"] Admob["hide_banner"] )"
         R"(Admob["on_pause"] Admob["on_resume"] Admob["isVideoLoaded","","","",""] Admob["on_destroy"] )"},
        {"chartboost", "windows", "interstitial",
         R"(Chartboost["load"] Chartboost["isLoaded"] Chartboost["show"] )"
         R"(Chartboost["on_pause"] Chartboost["on_resume"] Chartboost["destroy"] )"},
        {"chartboost", "windows", "rewarded_video",
         R"(Chartboost["on_pause"] Chartboost["on_resume"] Chartboost["destroy"] )"},
        {"fyber", "windows", "banner",
         R"(Fyber["init","P","S"] Fyber["create_banner","top","landscape"] Fyber["destroy_banner"] )"
         R"(Fyber["destroy_banner"] )"},
        {"fyber", "itunes", "rewarded_video",
         R"(Fyber["init","P","S"] Fyber["load_video"] Fyber["show_video"] Fyber["destroy_banner"] )"},
        {"chartboost", "itunes", "interstitial", ""},
    };
    for (const auto& [provider, store, kind, calls] : cases) {
        auto& bridge = provide("tavrinLib");
        // Chartboost answers isLoaded by its return value, so its show can follow in the same
        // call.
        bridge.answers["Chartboost"] = true;
        // The store decides between bridge and plug-in, so it is set before the adapter is made.
        tavrin_settings.targetPlatform = store;
        network_adapter adapter(provider);
        adapter.init({unit(kind)});
        adapter.load(unit(kind));
        if (std::string(kind) == "banner") adapter.hide(unit(kind), true);
        else adapter.show(unit(kind));
        // Admob gives its answer later, through the callback. Only this yes to isLoaded lets
        // show_interstitial go out, and it has to come before the system events to match the order
        // in the rows.
        if (std::string(kind) == "interstitial") bridge.tell("Admob", true);
        for (const char* type : {"applicationSuspend", "applicationResume", "applicationExit"}) adapter.on_system_event(type);
        EXPECT_EQ(written(bridge), calls) << provider << ' ' << store << ' ' << kind;
    }
    // Comes from the chartboost row with a rewarded video on windows. The bridge has no such load,
    // so no command is sent and the adapter reports a failed preload, letting the caller go on to
    // another network.
    EXPECT_EQ(heard("video_event", {{"provider", "chartboost"}, {"action", "preload"}, {"success", false}}), 1);
}

TEST_F(networks, on_the_bridge_know_their_videos_by_what_it_has_told) {
    auto& bridge = provide("tavrinLib");
    tavrin_settings.targetPlatform = "windows";
    network_adapter adapter("admob");
    const ad_hook video = unit("rewarded_video");
    adapter.init({video});
    adapter.load(video);
    adapter.show(video);
    // The one call is the load. The show before any report of a video adds nothing.
    EXPECT_EQ(bridge.calls.size(), 1);
    tell("AdmobEvent", "admob", "rewardedVideo", "loaded");
    EXPECT_TRUE(adapter.is_ready(video));
    adapter.show(video);
    EXPECT_EQ(bridge.calls.back().arguments, json({"show_video"}));
    // Showing uses the video up at once, without waiting for a report from the bridge.
    EXPECT_FALSE(adapter.is_ready(video));
    // Resuming only sends the question whether a video is loaded; until the bridge answers, the
    // adapter keeps to what it knew.
    adapter.on_system_event("applicationResume");
    EXPECT_FALSE(adapter.is_ready(video));
    bridge.tell("Admob", true);
    EXPECT_TRUE(adapter.is_ready(video));
}

TEST_F(networks, hear_of_this_build_and_its_screen) {
    const auto calls_of = [&](const char* provider, const ad_hook& hook) {
        auto& plugin = network(provider);
        // missing names the functions a plug-in lacks. Emptied, it lets optional calls such as the
        // debug mode through.
        plugin.missing.clear();
        network_adapter adapter(provider);
        adapter.init({hook});
        adapter.load(hook);
        return written(plugin);
    };
    ad_hook wide = unit("banner");
    wide.ids["banner_size"] = "CALCULATED";
    tavrin_settings.debug = tavrin_settings.admob_mediation = true;
    // Written by the same JSON library as the recorded arguments, so both numbers have the same
    // form and can be compared as text.
    const std::string width = json(engine::screen::visible_area().width()).dump();
    EXPECT_THAT(calls_of("mintegral", wide), testing::HasSubstr(R"(set_debug_mode[true] )"));
    EXPECT_THAT(calls_of("mintegral", wide), testing::HasSubstr(R"("CALCULATED",)" + width + ",50.0]"));
    EXPECT_THAT(calls_of("unityads", unit("rewarded_video")), testing::HasSubstr("SetDebugMode[true,false] "));

    // With mediation on, the admob adapter talks to a plug-in of another name, so that one has to
    // be provided here.
    auto& mediation = network("admob_mediation");
    network_adapter admob("admob");
    admob.init({unit("native_ad")});
    admob.load(unit("native_ad"));
    admob.show(unit("native_ad"));
    EXPECT_EQ(written(mediation), R"(init["S",false,false,true] set_test_devices[[]] set_test_mode[false] )"
                                  R"(set_auto_banner_sticker[true,2] )"
                                  R"(load_native_ad["P",false,true,false,"top","landscape"] show_native_ad[] )");

    tavrin_settings.admob_mediation = false;
    // The last number depends on the store: 40.0 here and 0.0 on itunes, with mediation off in
    // both cases.
    EXPECT_THAT(calls_of("admob", unit("banner")), testing::HasSubstr(",50,40.0] "));
    tavrin_settings.targetPlatform = "itunes";
    EXPECT_THAT(calls_of("admob", unit("banner")), testing::HasSubstr(",50,0.0] "));
    auto& adcolony = network("adcolony");
    network_adapter adapter("adcolony");
    adapter.init({unit("interstitial")});
    // On itunes the test mode waits for the plug-in's report that it has started. In the first
    // table's store it follows init directly.
    EXPECT_EQ(called(adcolony, "set_test_mode"), 0);
    tell("AdColonyEvent", "adcolony", "init", "success");
    EXPECT_EQ(called(adcolony, "set_test_mode"), 1);
}

TEST_F(networks, report_in_words_of_their_own) {
    // The same word can mean different things: opened counts as displayed for ironsource but
    // raises nothing for applovin, which has a word of its own for it. An empty raised stands for
    // a report that must cause no event, as with the unknown exploded.
    const struct {
        const char *provider, *event, *type, *status, *raised;
        json fields;
    } cases[] = {
        {"admob", "AdmobEvent", "interstitial", "noads", "interstitial_event", {{"action", "preload"}, {"success", false}}},
        {"admob", "AdmobEvent", "banner", "loaded", "banner_event", {{"action", "show"}, {"success", true}}},
        {"applovin", "ApplovinEvent", "interstitial", "displayed", "interstitial_event", {{"action", "displayed"}}},
        {"applovin", "ApplovinEvent", "interstitial", "opened", "", {}},
        {"fyber", "FyberEvent", "interstitial", "show_interstitial_error", "interstitial_event", {{"action", "closed"}}},
        {"huawei", "HuaweiAdsEvent", "rewardedVideo", "show_video_cancelled", "video_event", {{"action", "playback_ended"}, {"success", false}}},
        {"huawei", "HuaweiAdsEvent", "banner", "loaded", "", {}},
        {"kidoz", "KidozEvent", "rewardedVideo", "reward", "video_event", {{"action", "playback_ended"}, {"success", true}}},
        {"kidoz", "KidozEvent", "panelView", "failed", "panel_event", {{"action", "preload"}, {"success", false}}},
        {"ironsource", "IronsourceEvent", "rewardedVideo", "opened", "video_event", {{"action", "displayed"}}},
        {"unityads", "UnityAdsEvent", "interstitial", "finished", "interstitial_event", {{"action", "closed"}}},
        {"unityads", "UnityAdsEvent", "interstitial", "clicked", "", {}},
        {"admob", "AdmobEvent", "interstitial", "exploded", "", {}},
        {"admob", "AdmobEvent", "native_ad", "loaded", "native_ad_event", {{"action", "preload"}, {"success", true}}},
        {"admob", "AdmobEvent", "native_ad", "noads", "native_ad_event", {{"action", "preload"}, {"success", false}}},
        {"admob", "AdmobEvent", "native_ad", "opened", "native_ad_event", {{"action", "displayed"}}},
        {"admob", "AdmobEvent", "native_ad", "closed", "native_ad_event", {{"action", "closed"}}},
        {"admob", "AdmobEvent", "native_ad", "clicked", "", {}},
    };
    for (const auto& [provider, event, type, status, raised, fields] : cases) {
        network_adapter adapter(provider);
        adapter.init({unit("interstitial")});
        events.clear();
        // The same report under another provider's name must be ignored. If it were not, the count
        // below would be 2 instead of 1.
        tell(event, "somebody else", type, status);
        tell(event, provider, type, status);
        // Some reports are also logged for analytics, which is not what the rows are about.
        const auto raised_now = std::ranges::count_if(events, [](const auto& one) { return one.name != "analytics_event"; });
        EXPECT_EQ(raised_now, *raised ? 1 : 0) << provider << ' ' << status;
        // The count above shows that there is just one event, this one that it has the expected
        // name and fields.
        EXPECT_EQ(*raised ? heard(raised, fields) : 0, *raised ? 1 : 0) << provider << " " << status;
    }

    network_adapter admob("admob");
    admob.init({unit("interstitial")});
    events.clear();
    // tell() has no place for further fields, so this event is built by hand. The info is passed
    // on with the failure.
    engine::events::dispatch({"AdmobEvent", {{"provider", "admob"}, {"type", "interstitial"}, {"status", "noads"},
                                             {"info", "no fill"}}});
    EXPECT_EQ(heard("interstitial_event", {{"info", "no fill"}}), 1);
    tell("AdmobEvent", "admob", "interstitial", "opened");
    EXPECT_EQ(heard("analytics_event"), 2);
    // The setting is looked at when a report comes in, not when the adapter is made: two analytics
    // events were heard before, and the third report adds none.
    tavrin_settings.lib_ads_logging_disabled = true;
    tell("AdmobEvent", "admob", "interstitial", "opened");
    EXPECT_EQ(heard("analytics_event"), 2);
}

TEST_F(networks, that_keep_ads_or_have_none_answer_at_once) {
    auto& plugin = provide("plugin.appodeal");
    // This plug-in is there but lacks the function to load a video, unlike the one for admob,
    // which isn't there at all.
    network("chartboost").missing = {"load_video"};
    network_adapter appodeal("appodeal"), chartboost("chartboost"), silent("admob");
    appodeal.init({unit("rewarded_video"), unit("banner")});
    // The types come out in a different order from the hooks given to init, and under the
    // plug-in's own names.
    EXPECT_EQ(plugin.calls.back().arguments[0]["supportedAdTypes"], json({"banner", "rewardedVideo"}));
    appodeal.load(unit("rewarded_video"));
    chartboost.load(unit("rewarded_video"));
    // One failure from each adapter. No time has run, so both answers were raised within load()
    // itself.
    EXPECT_EQ(heard("video_event", {{"action", "preload"}, {"success", false}}), 2);
    plugin.answers["isLoaded"] = true;
    // Nothing is requested here either: the adapter asks whether an ad is there and reports the
    // yes at once.
    appodeal.load(unit("rewarded_video"));
    EXPECT_EQ(heard("video_event", {{"provider", "appodeal"}, {"success", true}}), 1);
    // This plug-in reports through the callback it was given at init and not by a global event.
    plugin.tell("init", {{"type", "rewardedVideo"}, {"phase", "playbackEnded"}});
    EXPECT_EQ(heard("video_event", {{"action", "playback_ended"}, {"success", true}}), 1);

    events.clear();
    silent.init({unit("rewarded_video")});
    silent.load(unit("rewarded_video"));
    EXPECT_FALSE(silent.is_ready(unit("rewarded_video")));
    // Without any plug-in even the failure is not reported, so a caller cannot count on an answer
    // to each load.
    EXPECT_TRUE(events.empty());
}

TEST_F(networks, use_test_ids_and_answer_in_time_where_the_table_says_so) {
    auto& huawei = provide("plugin.tavrin.huawei.ads");
    tavrin_settings.huawei_ads_test_ids = true;
    network_adapter adapter("huawei");
    // The two test ids take turns, so the third load is back at the first, and the unit's own P is
    // never sent.
    for (const char* id : {"teste9ih9j0rc3", "testb4znbuh3n2", "teste9ih9j0rc3"}) {
        adapter.load(unit("interstitial"));
        EXPECT_EQ(huawei.calls.back().arguments, json({id}));
    }
    for (const bool off : {true, false}) {
        tavrin_settings.banners_disabled = off;
        adapter.load(unit("banner"));
        // The count runs over both rounds: 0 while banners are disabled, then 1. The setting is
        // therefore read at each load.
        EXPECT_EQ(called(huawei, "load_banner"), off ? 0 : 1);
    }
    tavrin_settings.targetPlatform = "itunes";
    network("vungle").answers["is_interstitial_loaded"] = true;
    network_adapter vungle("vungle");
    vungle.load(unit("interstitial"));
    // Nobody reports for this plug-in here, so the adapter looks for itself after a fixed wait:
    // nothing after 14.9 seconds, an answer after 15.1.
    run(14'900);
    EXPECT_EQ(heard("interstitial_event"), 0);
    run(200);
    EXPECT_EQ(heard("interstitial_event", {{"action", "preload"}, {"success", true}}), 1);
    vungle.load(unit("interstitial"));
    // The exit drops the waiting check. Otherwise a second event would follow within the 16
    // seconds below.
    vungle.on_system_event("applicationExit");
    run(16'000);
    EXPECT_EQ(heard("interstitial_event"), 1);
}

// A misspelt name would silently keep a network from ever being asked.
TEST_F(networks, name_only_values_and_functions_that_exist) {
    const json& table = engine::files::data("data/ads/networks.json");
    const json& values = table["values"];
    const json switched_on = lib_ads_utils::get_lib_ads_config_json();
    // A provider that is switched on for some store but has no entry in the table could not be
    // spoken to.
    for (const auto& [store, networks] : switched_on.items())
        for (const auto& [provider, on] : networks.items()) EXPECT_TRUE(table["networks"].contains(provider)) << provider;
    // Has an id of each kind in use, and the two settings below are on, because the check at the
    // end takes null for an unknown name. A value that is merely absent would look like a
    // misspelling.
    ad_hook all = unit("banner");
    all.ids["sids"] = {"S"};
    tavrin_settings.parental_gate = tavrin_settings.ironsource_impressions_log_singular = true;
    for (const auto& [provider, network] : table["networks"].items()) {
        std::vector<std::string> names;
        // The first element of a call is the function's name; only the arguments after it are
        // names of values.
        for (const json& call : network["init"]) names.insert(names.end(), call.begin() + 1, call.end());
        const json on_bridge = network.value("on_bridge", json::object());
        // A copy for each network, since the patch below would otherwise carry one network's
        // bridge functions over to the next.
        json all_functions = table["functions"];
        // The bridge's functions are laid over the general ones, so a step may be known from
        // either of them.
        all_functions.merge_patch(on_bridge.value("functions", json::object()));
        for (const auto& [kind, functions] : all_functions.items()) {
            for (const json& steps : {network.value(kind, json::object()), on_bridge.value(kind, json::object())}) {
                for (const auto& [step, arguments] : steps.items()) {
                    // The step must be known for this very kind: one that exists only for banners
                    // would not do for a video.
                    EXPECT_TRUE(functions.contains(step)) << provider << ' ' << kind << ' ' << step;
                    names.insert(names.end(), arguments.begin(), arguments.end());
                }
            }
        }
        // Taken by value because the marks are cut off before the lookup.
        for (std::string name : names) {
            // A question mark at the end and a leading "if " belong to the table's notation and
            // not to the name. A name with both loses both.
            if (name.ends_with('?')) name.pop_back();
            if (name.starts_with("if ")) name.erase(0, 3);
            // A name may come from the table's own values or be worked out in code by
            // call_value(); it is unknown only if neither has it.
            EXPECT_TRUE(values.contains(name) || !call_value(name, all).is_null()) << provider << ' ' << name;
        }
    }
}

}  // namespace
