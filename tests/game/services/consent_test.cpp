// Who is asked for a consent, who sees the privacy notice, and what each leads to.
#include "engine/device.hpp"
#include "engine/recorder.hpp"
#include "engine/scenes.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"
#include "game/services/gdpr_notice.hpp"
#include "game/services/lib_cmp.hpp"
#include "game/services/lib_gdpr_notice.hpp"
#include "game/services/load.hpp"
#include "tests/engine/small_server.hpp"
#include "tests/game/scripted_plugin.hpp"
#include "tests/game/windowless.hpp"

#include <gmock/gmock.h>

namespace {

using engine::json;
using testing::ElementsAre;
using testing::IsEmpty;

// Starts each test with a store and settings under which ads wait for a consent. A test that needs
// the plug-in provides a scripted one, whose table decides what the player has answered.
class consent : public windowless {
protected:
    consent() {
        start_engine();
        load_settings({.store = "amazon", .set = {{"show_cmp", "true"}, {"lib_ads_wait_consent", "true"}}});
    }
    ~consent() override {
        // The plug-in and the settings are shared by the whole program, so they are put back for
        // the tests that follow.
        plugins::provide("plugin.tavrin.sfbx", nullptr);
        load_settings({});
    }
    // How often the player has been asked, counted from the calls that the plug-in noted.
    static int shown(const scripted_plugin& plugin) {
        return int(std::ranges::count(plugin.calls, "display_consent", &scripted_plugin::call_record::operation));
    }
};

TEST_F(consent, decides_over_the_ads_of_those_who_must_be_asked) {
    EXPECT_TRUE(lib_cmp::can_display_ads());  // there is nobody to ask
    auto& plugin = scripted_plugin::provide("plugin.tavrin.sfbx");
    // Ads are held back in one case: the player must be asked and hasn't consented.
    // `all_consents_accepted` stays false throughout, so it doesn't decide.
    const struct {
        bool is_subject, given, can;
    } cases[] = {{false, false, true}, {true, false, false}, {true, true, true}};
    for (const auto& [is_subject, given, can] : cases) {
        plugin.answers = {{"is_subject_to_gdpr", is_subject}, {"consent_given", given}, {"all_consents_accepted", false}};
        EXPECT_EQ(lib_cmp::can_display_ads(), can) << is_subject << given;
    }
    // The last row left a player who must be asked, so this is the refused case again; now the
    // setting alone lets the ads through.
    plugin.answers["consent_given"] = false;
    tavrin_settings.lib_ads_wait_consent = false;
    EXPECT_TRUE(lib_cmp::can_display_ads());
}

TEST_F(consent, is_asked_once_the_plugin_is_ready_and_again_by_its_button) {
    auto& plugin = scripted_plugin::provide("plugin.tavrin.sfbx");
    std::string result;
    const lib_cmp::init_params wanted{.display_consent = true, .settings_button = true,
                                      .callback = [&](const json& event) { result = event.dump(); }};
    tavrin_settings.showAds = false;
    lib_cmp::init(wanted);
    EXPECT_THAT(plugin.calls, IsEmpty());  // without ads there is nothing to consent to

    tavrin_settings.showAds = true;
    lib_cmp::init(wanted);
    // Answers the listener that `init` handed over. A failure doesn't keep a later success from
    // being heard.
    plugin.tell("init", {{"result", "failed"}});
    plugin.tell("init", {{"result", "success"}});
    EXPECT_EQ(shown(plugin), 0);           // this player needn't be asked
    // The plug-in's own result, with `is_gdpr` added from what it answers about the player.
    EXPECT_EQ(result, R"({"is_gdpr":false,"result":"success"})");
    plugin.answers["is_subject_to_gdpr"] = true;
    plugin.tell("init", {{"result", "success"}});
    EXPECT_EQ(shown(plugin), 1);

    const auto screen = engine::screen::play_area();
    // In the lower left corner of the play area, 30 from the side and 29 from the bottom.
    const engine::point button{screen.x_min + 30, screen.y_max - 29};
    run(20);
    // A finger that goes down on the button and lifts elsewhere doesn't press it.
    drag(button, {240, 160});
    EXPECT_EQ(shown(plugin), 1);
    tap(button);
    EXPECT_EQ(shown(plugin), 2);
    lib_cmp::destroy();
    // The button has gone with the library, so the count stays at 2.
    tap(button);
    EXPECT_EQ(shown(plugin), 2);
}

TEST_F(consent, lets_the_ads_begin_once_it_is_given) {
    online::load();
    auto& plugin = scripted_plugin::provide("plugin.tavrin.sfbx");
    plugin.answers["is_subject_to_gdpr"] = true;
    int begun = 0;
    // Declared after `begun`, so the listening ends before the counter that it writes to is gone.
    engine::mortal ears;
    engine::events::listen(ears, "lib_ads_v2_event", [&](const engine::event& event) { begun += event.fields["phase"] == "pre_init"; });
    lib_ads_v2 ads;
    // Time alone mustn't start the ads; after five seconds without a consent there is no event
    // either.
    run(5000);
    EXPECT_FALSE(ads.started());
    EXPECT_EQ(begun, 0);
    plugin.answers["consent_given"] = true;
    // No time runs between the consent and this question: asking `started()` is what notices the
    // consent and lets the ads begin.
    EXPECT_TRUE(ads.started());
    EXPECT_EQ(begun, 1);
}

// Gives the notice a small server to ask, a room to appear in and another scene to leave for.
// Addresses that would be opened are collected in `opened`.
class privacy_notice : public windowless {
protected:
    privacy_notice() {
        start_engine();
        load_settings({.store = "play"});
        // The server in `visit` is asked over plain HTTP.
        tavrin_settings.network_mode = "http://";
        engine::scenes::define("room", [] { return std::make_unique<empty_scene>(); });
        engine::scenes::define("next", [] { return std::make_unique<empty_scene>(); });
        engine::scenes::go_to("room");
        // Keeps the addresses alone and passes over whatever else is recorded.
        engine::set_recorder([this](std::string_view, std::string_view name, const json& fields) {
            if (name == "open_address") opened.push_back(fields["address"]);
        });
    }
    ~privacy_notice() override {
        // The recorder holds a pointer to this fixture, so it is taken away before the fixture is
        // gone.
        engine::set_recorder({});
        lib_gdpr_notice::destroy();
        load_settings({});
    }
    // The first room of a run, with this answer of the server; then what happens there. Answers what the server was asked.
    std::vector<std::string> visit(const std::string& answer, const std::function<void()>& there = [] {}) {
        // Stands outside the block because the server writes into it: the server has ended by the
        // time the list is returned.
        std::vector<std::string> asked;
        {
            small_server server([&](const std::string& path) {
                // 8 is the length of "&action=", so a path that ends in "&action=open" is noted as
                // "open". A path without an action is the request for the notice itself.
                const auto action = path.find("&action=");
                asked.push_back(action == path.npos ? "notice" : path.substr(action + 8));
                return small_server::ok(answer);
            });
            // Set before `init`, which needs to know whom to ask.
            tavrin_settings.hosts["privacy"] = server.host;
            lib_gdpr_notice::init();
            // Time for the answer to arrive and the strip to appear. The later waits let requests
            // that follow from `there`, or from the end of the notice, still reach the server.
            run(500);
            there();
            run(500);
            lib_gdpr_notice::destroy();
            run(300);
        }
        return asked;
    }
    // Looks among the direct children of the stage; null when no notice is shown.
    static gdpr_notice* strip() {
        for (const auto& child : engine::stage().children())
            if (auto* found = dynamic_cast<gdpr_notice*>(child.get())) return found;
        return nullptr;
    }
    // The notice leaves this file behind so that it isn't shown again; removing it makes the next
    // visit the first one of an install.
    static bool is_seen() { return utils::fileExists("gdpr_notice.json"); }

    struct empty_scene : engine::scene {
        void create(const json&) override {}
    };
    std::vector<std::string> opened;
};

TEST_F(privacy_notice, is_shown_once_an_install_until_it_is_closed) {
    // In this raw string `\\n` is an escaped backslash for JSON, so the text arrives with a
    // backslash and an n instead of a line break.
    const auto asked = visit(R"({"t": "one\\ntwo", "n": 1, "pp": "https://here.example/"})", [] {
        // Ends just this function when it fails; `visit` still goes on and tidies up.
        ASSERT_TRUE(strip());
        EXPECT_EQ(strip()->item("bg")->height(), 36);
        tap(strip()->item("bg")->content_bounds().centre());
        // Also shows that the tap did raise an alert; its second answer is the one that opens the
        // address.
        EXPECT_TRUE(engine::device::answer_alert(2));
        const auto cross = strip()->item("close_button")->content_bounds().centre();
        tap(cross);
        run(100);
        EXPECT_FALSE(strip());
    });
    EXPECT_THAT(opened, ElementsAre("https://here.example/"));
    EXPECT_THAT(asked, ElementsAre("notice", "open", "close"));
    EXPECT_TRUE(is_seen());
    // Once closed, the notice isn't even asked for, so the server hears nothing.
    EXPECT_THAT(visit(R"({"t": "again"})", [] { EXPECT_FALSE(strip()); }), IsEmpty());
}

TEST_F(privacy_notice, leaves_with_its_room_and_by_itself) {
    visit(R"({"t": "text", "ttc": 1000})", [] {
        EXPECT_TRUE(strip());
        // Looked at 500 ms after `init` and again at 1200 ms; the `ttc` of 1000 has run out in
        // between.
        run(700);
        EXPECT_FALSE(strip());
    });
    // Without the file the next visit counts as a first one, whatever the strip before has left.
    engine::files::remove(engine::files::folder::documents, "gdpr_notice.json");
    visit(R"({"t": "text"})", [] {
        EXPECT_TRUE(strip());
        // The strip goes together with its room, without any time running.
        engine::scenes::go_to("next");
        EXPECT_FALSE(strip());
    });
}

TEST_F(privacy_notice, needs_an_answer_that_makes_sense) {
    // An answer that isn't JSON or has no text shows nothing and isn't noted, so it is asked for
    // again. A bad `ttc` or `pp` doesn't stop the notice, and the text "e" counts as seen without
    // a strip.
    const struct {
        const char* answer;
        bool shown, seen;
    } cases[] = {{"<html>", false, false}, {"{}", false, false}, {R"({"t": 7})", false, false},
                 {R"({"t": "x", "ttc": "soon", "pp": "file:///etc/passwd"})", true, true}, {R"({"t": "e"})", false, true}};
    for (const auto& [answer, shown, seen] : cases) {
        engine::files::remove(engine::files::folder::documents, "gdpr_notice.json");
        // The names are copied because, before C++20, a lambda can't capture structured bindings.
        visit(answer, [&, answer = answer, shown = shown] {
            EXPECT_EQ(strip() != nullptr, shown) << answer;
            if (!shown) return;
            tap(strip()->item("bg")->content_bounds().centre());
            engine::device::answer_alert(2);
        });
        EXPECT_EQ(is_seen(), seen) << answer;
    }
    // One row shows a strip, so one address is opened, and it is the one from the settings instead
    // of the file address in the answer.
    EXPECT_THAT(opened, ElementsAre(tavrin_settings.privacy_policy_url));  // never what is no web address

    engine::files::remove(engine::files::folder::documents, "gdpr_notice.json");
    // Without a host there is nobody to ask; that is quietly accepted, with no strip and no error.
    tavrin_settings.hosts.clear();
    lib_gdpr_notice::init();
    run(500);
    EXPECT_FALSE(strip());
    EXPECT_THAT(errors, IsEmpty());
}

}  // namespace
