// The play store's game service, played by a plug-in that tests have written.
#include "game/frame/plugins.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/services/lib_gpgs.hpp"
#include "tests/game/scripted_plugin.hpp"
#include "tests/game/windowless.hpp"

#include <gmock/gmock.h>

namespace {

using engine::json;
using testing::ElementsAre;
using testing::IsEmpty;

// Checks sign-in, achievements and snapshots of lib_gpgs against a scripted plug-in. A test calls
// lib_gpgs, which leaves a call with the plug-in, then plays the answer with tell and compares the
// gameServicesEvent texts gathered in heard. The constructor leaves a connected player behind, so
// a test that wants none sets is_connected to false itself. Plug-in, level functions and settings
// outlive a test, which is why the destructor takes them back.
class game_services : public windowless {
protected:
    game_services() {
        start_engine();
        load_settings({.store = "play"});
        engine::events::listen(ears, "gameServicesEvent", [this](const engine::event& event) {
            const auto field = [&](const char* name) { return event.fields.value(name, ""); };
            // A field that is missing becomes an empty text but keeps its space, so the blanks at
            // the end of the expected texts count.
            heard.push_back(field("action") + " " + field("status") + " " + field("real_name") + " " + field("value"));
        });
        service = &scripted_plugin::provide("plugin.tavrin.gpgs");
        lib_gpgs::load();
        run(150);
        service->tell("init", json::object());
        service->answers["is_connected"] = true;
    }
    ~game_services() override {
        plugins::provide("plugin.tavrin.gpgs", nullptr);
        // The guarded save test leaves a function here that refers to a variable of its own, which
        // is gone by now.
        lib_gpgs::level_of_save.clear(), lib_gpgs::level_of_player.clear();
        load_settings({});
    }
    // Needs at least one call to have been made, since back() of an empty list is undefined.
    json last_call() const { return service->calls.back().arguments; }

    scripted_plugin* service = nullptr;
    engine::mortal ears;
    std::vector<std::string> heard;
};

TEST_F(game_services, tell_how_a_sign_in_went) {
    service->answers["is_connected"] = false;
    // With true the sign-in is told as user_signin, without it as signin.
    lib_gpgs::login(true);
    service->tell("login", {{"name", "login"}, {"phase", "cancelled"}, {"error", true}});
    lib_gpgs::login();
    service->tell("login", {{"name", "login"}, {"error", true}});
    service->tell("login", {{"name", "login"}, {"phase", "logged in"}});
    service->tell("login", {{"name", "login"}, {"phase", "logged out"}});
    EXPECT_THAT(heard, ElementsAre("user_signin false user_canceled_signin ", "signin false  ", "signin true  ", "user_logout true  "));
}

TEST_F(game_services, need_a_player_and_sound_values) {
    lib_gpgs::increment_achievement("cook", "3", "cooking");
    EXPECT_EQ(last_call()["steps"], 3);
    // A text that is no number counts as one step, while the event further down still carries the
    // x as it was given.
    lib_gpgs::increment_achievement("cook", "x", "cooking");
    EXPECT_EQ(last_call()["steps"], 1);
    const auto calls = service->calls.size();
    lib_gpgs::increment_achievement("cook", 0);
    lib_gpgs::submit_leaderboard_score("jumps", "many");
    EXPECT_EQ(service->calls.size(), calls + 2);  // both only asked whether there is a player
    EXPECT_THAT(heard, IsEmpty());

    service->tell("increment_achievement", json::object());
    lib_gpgs::unlock_achievement("cook", "cooking");
    service->tell("unlock_achievement", {{"error", true}});
    // Without a player the second unlocking tells nothing, so heard ends with the failed one.
    service->answers["is_connected"] = false;
    lib_gpgs::unlock_achievement("cook", "cooking");
    EXPECT_THAT(heard, ElementsAre("increment_achievement true cooking x", "unlock_achievement false cooking "));
}

TEST_F(game_services, list_the_steps_of_all_achievements) {
    lib_gpgs::load_achievements();
    service->tell("load_achievements", {{"achievements", {{{"id", "a"}, {"currentSteps", 3}}, {{"id", "b"}, {"currentSteps", 0}}}}});
    // A text in place of the list is a failure. Within a list, the entry "a" is skipped, and the
    // number 7 becomes the key "7" with 0 steps, as it has no currentSteps.
    for (const json& odd : {json("none"), json({"a", {{"id", 7}}})})
        service->tell("load_achievements", {{"achievements", odd}});
    EXPECT_THAT(heard, ElementsAre(R"(get_achievements true {"a":3,"b":0} )", "get_achievements false  ",
                                   R"(get_achievements true {"7":0} )"));
}

TEST_F(game_services, never_replace_the_guarded_save_of_a_better_player) {
    lib_gpgs::level_of_save = [](const std::string& saved) { return json(saved); };
    json level = 9;
    lib_gpgs::level_of_player = [&] { return level; };
    // Saving takes two rounds: the snapshot is opened first, and what it holds decides whether
    // save_snapshot follows. The result tells whether it did.
    const auto save = [&](bool guarded) {
        lib_gpgs::save_snapshot("game", "mine", "today", guarded);
        service->tell("open_snapshot", {{"snapshot", {{"contents", "12"}, {"description", ""}}}});
        return service->calls.back().operation == "save_snapshot";
    };
    // The stored save is of level 12 and the player has 9, so nothing is written. An equal level,
    // as in the next call, is enough.
    EXPECT_FALSE(save(true));
    level = "12";
    EXPECT_TRUE(save(true));
    // A guarded save stays silent even when it succeeds; the unguarded one below is told as
    // save_game.
    service->tell("save_snapshot", json::object());
    EXPECT_THAT(heard, IsEmpty());
    level = 1;
    EXPECT_TRUE(save(false));
    service->tell("save_snapshot", json::object());
    EXPECT_THAT(heard, ElementsAre("save_game true  "));

    lib_gpgs::open_snapshot("game");
    service->tell("open_snapshot", {{"snapshot", {{"contents", "mine"}, {"description", "today"}}}});
    lib_gpgs::delete_snapshot("game");
    service->tell("open_snapshot", json::object());
    EXPECT_THAT(heard, ElementsAre("save_game true  ", "load_game true mine today", "delete_game false  "));
}

}  // namespace
