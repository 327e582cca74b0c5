/*
 * Sends the driver text commands and checks its JSON answers and what they did to the running
 * engine. One driver lives through a test, so the clock, the event log and an open alert carry
 * over from command to command, and the order of the calls matters. Objects are looked up by name
 * in the display tree, and input commands reach the touch, alert and key handlers that the test
 * has set.
 */
#include "game/devtools/driver/driver.hpp"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/display/text.hpp"
#include "engine/loop.hpp"
#include "engine/scenes.hpp"
#include "game/display/game_object.hpp"
#include "tests/game/windowless.hpp"

using engine::json;

namespace {

class the_driver : public windowless {
protected:
    the_driver() { start_engine(); }

    json ask(const std::string& line) { return json::parse(commands.answer(line)); }
    // Expects a single match. With none it returns an empty object, because indexing an empty
    // const array is undefined; a field read from the result is then null and the caller's
    // comparison fails cleanly.
    json only(const std::string& name) {
        const json found = ask("find " + name)["objects"];
        EXPECT_EQ(found.size(), 1u) << name;
        return found.empty() ? json::object() : found[0];
    }
    driver commands;
};

TEST_F(the_driver, passes_exactly_the_time_it_is_told) {
    for (int i = 0; i < 100; ++i) ask("run 10");
    EXPECT_EQ(ask("run 0"), json({{"time", 1000}}));
    // Suspending for 3600 seconds holds game time but not the steady clock: 1000 + 3,600,000 + 500
    // gives about 3,601,500, while the game stays at 1000 until it is resumed.
    ask("suspend 3600");
    EXPECT_EQ(ask("run 500")["time"], 1000);
    ask("resume");
    EXPECT_NEAR(engine::clock::steady_ms(), 3'601'500, 20);
    EXPECT_EQ(ask("run 100")["time"], 1100);
}

TEST_F(the_driver, answers_mistakes_and_changes_nothing) {
    for (const char* line : {"", "dance", "run", "run x", "run -5", "run 5 5", "run 1e999", "touch begun 1 1", "tap 5",
                             "drag 1 2 3 4", "touch began 1 nan", "alert 1", "shot /nowhere/at/all.png", "shot a.png 0",
                             "find", "see door"}) {
        const json answer = ask(line);
        EXPECT_TRUE(answer.contains("error")) << line;
        EXPECT_EQ(answer.size(), 1u) << line;
    }
    EXPECT_THAT(ask("dance")["error"].get<std::string>(), testing::HasSubstr("tap X Y, drag X1 Y1 X2 Y2 MS"));
    EXPECT_EQ(engine::clock::game_ms(), 0);
    EXPECT_FALSE(commands.finished());
}

TEST_F(the_driver, finds_objects_by_every_name_they_have) {
    auto& room = engine::create<game_object>();
    room.idx = "hall_1", room.id = "hall", room.x = 100;
    auto& door = room.add_item<engine::rectangle>("door", room.add_layer("front"), 20.f, 40.f);
    door.alpha = 0.5f;
    auto& sign = room.add_group("sign", "front");
    sign.add<engine::text>("Hello", engine::text_style{});
    sign.rotation = 30, sign.visible = false;

    // The door is 20 by 40 around the origin of a room at x 100, hence 90 to 110 and -20 to 20.
    EXPECT_EQ(only("door"), json({{"path", "/hall_1/front/door"}, {"kind", "rectangle"}, {"bounds", {90, -20, 110, 20}},
                                  {"visible", true}, {"alpha", 0.5}, {"scale", {1, 1}}, {"rotation", 0}}));
    EXPECT_EQ(only("hall")["path"], only("hall_1")["path"]);
    EXPECT_EQ(only("sign")["text"], "Hello");
    EXPECT_EQ(only("sign")["visible"], false);
    EXPECT_TRUE(ask("find window")["objects"].empty());

    const json tree = ask("tree 2");
    EXPECT_EQ(tree["children"][0]["name"], "hall_1");
    EXPECT_EQ(tree["children"][0]["children"][0]["name"], "front");
    EXPECT_FALSE(tree["children"][0]["children"][0].contains("children"));
}

TEST_F(the_driver, touches_presses_and_answers) {
    auto& button = engine::create<engine::rectangle>(50.f, 50.f);
    std::string told;
    // The phase's number picks the character: + for the start, ~ for a move, - for the end.
    button.touch = [&](const engine::touch_event& e) { return told += "+~-x"[static_cast<int>(e.phase)], true; };
    ask("tap 10 10");
    EXPECT_EQ(told, "+-");
    ask("drag 0 0 20 0 100");
    EXPECT_EQ(told, "+-+~~~~~~-");

    engine::device::alert("Exit?", "", {"Yes", "No"}, [&](int answer) { told = std::to_string(answer); });
    // Answers count from 1, so 3 is past the two buttons; the refusal leaves the alert open for
    // the next line.
    EXPECT_TRUE(ask("alert 3").contains("error"));
    ask("alert 2");
    EXPECT_EQ(told, "2");
    engine::events::listen(button, "key", [&](const engine::event& e) { told += e.fields["key"].get<std::string>(); });
    ask("key q");
    EXPECT_EQ(told, "2qq");
}

TEST_F(the_driver, logs_what_happened_since_it_was_asked) {
    // Reading the log empties it, so this drops whatever starting the engine has put there.
    ask("log");
    ask("run 50");
    engine::events::dispatch({"coins_progress", {{"progress", 0.25}}});
    engine::events::dispatch({"gotoScene"});
    const json coins = {{"time", 50}, {"kind", "global"}, {"name", "coins_progress"}, {"fields", {{"progress", 0.25}}}};
    EXPECT_EQ(ask("log coins_progress"), json({{"events", {coins}}}));
    // Asking by name took out coins_progress alone, so gotoScene is still waiting.
    EXPECT_EQ(ask("log")["events"][0]["name"], "gotoScene");
    EXPECT_TRUE(ask("log")["events"].empty());

    engine::scenes::set_variable("wish", 3);
    EXPECT_EQ(ask("scene"), json({{"scene", ""}, {"variables", {{"wish", 3}}}}));
    EXPECT_EQ(ask("channels"), json({{"channels", json::array()}}));
    EXPECT_EQ(ask("stats")["steps"], 3);
    ask("quit");
    EXPECT_TRUE(commands.finished());
}

}  // namespace
