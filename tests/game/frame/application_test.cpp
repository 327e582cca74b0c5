/*
 * Checks what the game's frame does around its scenes: who answers the back key, what the
 * histories keep, how active days are counted and how old room files are repaired. Each launch
 * runs in a forked child, so globals changed there are gone afterwards, and only files in the
 * documents folder carry over to the next launch. Tests that span several launches therefore move
 * `calendar` or write files in between and read the results back in the parent.
 */
#include "game/frame/application.hpp"

#include "engine/device.hpp"
#include "engine/keys.hpp"
#include "engine/scenes.hpp"
#include "engine/touch.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/lib_fix_saved_state.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/session.hpp"
#include "game/frame/utils/histories.hpp"
#include "tests/game/frame/launches.hpp"

using engine::json;

namespace {

// Collects what the handlers below report, each word followed by a space, so a comparison shows
// both who was called and in what order.
std::string told;

struct room : game_scene {
    void create(const json&) override {}
    bool onBackButtonPressed() override { return told += "back ", true; }
    void onApplicationEvent(std::string_view kind) override { told.append(kind).append(" "); }
};
// Has no answer of its own to the back key, so the frame's question whether to leave comes up.
struct hall : game_scene {
    void create(const json&) override {}
};

class the_back_key : public launches {
protected:
    the_back_key() {
        before = [] {
            engine::scenes::define("scene_hall", [] { return std::make_unique<hall>(); });
            engine::scenes::define("scene_gym", [] { return std::make_unique<room>(); });
        };
    }

    // Sends the key down and up, gives the loop two steps to pass them on, and returns what was
    // reported. The record is emptied before and after, so presses don't mix.
    static std::string press() {
        told.clear();
        engine::keys::press({"back", true});
        engine::keys::press({"back", false});
        run(2 * engine::step_ms);
        return std::exchange(told, {});
    }
};

TEST_F(the_back_key, asks_in_the_hall_whether_to_leave) {
    launch([] {
        run(started + 300);
        ASSERT_EQ(engine::scenes::current(), "scene_hall");
        press();
        // The second button stays in the game and the first one leaves. The question must come up
        // again after it was declined.
        EXPECT_TRUE(engine::device::answer_alert(2));
        EXPECT_FALSE(engine::device::exit_requested());
        press();
        EXPECT_TRUE(engine::device::answer_alert(1));
        EXPECT_TRUE(engine::device::exit_requested());
    });
}

// Builds up the order of precedence from the bottom: the scene, then a popup, and above both
// whatever holds the touches, blocks the interface or owns the keys.
TEST_F(the_back_key, goes_to_the_first_that_has_an_answer) {
    launch([] {
        run(started + 300);
        engine::scenes::go_to("scene_gym");
        run(100);
        EXPECT_EQ(press(), "back ");

        services::lib_popups.on_back_button_pressed = [] { return told += "popup ", true; };
        EXPECT_EQ(press(), "popup ");

        auto& item = engine::create<engine::group>();
        engine::touch::give_all_to(&item);
        EXPECT_EQ(press(), "");
        // Removing the item also gives up its hold on the touches.
        item.remove();
        run(100);
        EXPECT_EQ(press(), "popup ");

        auto blocker = std::make_unique<engine::mortal>();
        application::block_interface(*blocker, true);
        EXPECT_EQ(press(), "");
        blocker.reset();  // ends with its owner
        EXPECT_EQ(press(), "popup ");

        engine::mortal gate;  // has keys of its own, but doesn't want this one
        engine::keys::own(gate, [](const engine::key_event&) { return told += "gate ", false; });
        // Called once for down and once for up. The popup isn't asked although the gate returns
        // false.
        EXPECT_EQ(press(), "gate gate ");
    });
}

TEST_F(the_back_key, leaves_short_histories_of_scenes_and_touches) {
    launch([] {
        run(started + 300);
        auto& item = engine::create<engine::group>();
        item.name = "ball";
        auto& part = item.add<engine::group>();
        // Six changes of target, of which the newest three are kept, the latest in front. The part
        // has no name, so the entry shows that of its parent.
        for (int i = 0; i < 3; ++i) engine::touch::give_all_to(&part), engine::touch::give_all_to(nullptr);
        EXPECT_EQ(utils::target_stack().size(), 3);
        EXPECT_TRUE(utils::target_stack().front().starts_with("Remove target ")) << utils::target_stack().front();
        EXPECT_TRUE(utils::target_stack().front().ends_with(" ball")) << utils::target_stack().front();
        // Goes to the gym, the hall and the gym again. The last stop matters, because only `room`
        // records the suspend and resume below.
        for (int i = 0; i < 3; ++i) engine::scenes::go_to(i % 2 ? "scene_hall" : "scene_gym"), run(100);
        EXPECT_EQ(utils::scene_stack().size(), 5);
        EXPECT_EQ(utils::scene_stack().front().phase, "did_show");

        engine::loop::suspend();
        engine::loop::resume();
        EXPECT_EQ(told, "suspend resume ");
    });
}

class play_days : public launches {
protected:
    // Launches at the given time and reads the counter from the file after the child has closed.
    // The result is a number or a text, hence the JSON.
    json after_launch(std::int64_t at) {
        calendar = at;
        launch([] { run(started); });
        return json::parse(read("session.dat"))["active_days"];
    }
};

TEST_F(play_days, are_counted_until_the_clock_goes_back) {
    // Noon of the same UTC day: 1,700,000,000 is 80,000 seconds past midnight, which gives
    // 1,699,963,200. An hour more then stays within the day.
    const std::int64_t noon = calendar - calendar % 86'400 + 43'200;
    EXPECT_EQ(after_launch(noon), 1);
    EXPECT_EQ(after_launch(noon + 3600), 1);
    EXPECT_EQ(after_launch(noon + 86'400), 2);
    calendar = noon + 10 * 86'400;
    launch([] {
        run(started);
        engine::loop::suspend();
        // The launch ten days later counts as the third day, since skipped days add nothing. A day
        // spent in the background makes it four without a new launch.
        engine::loop::resume(86'400);
        EXPECT_EQ(session.active_days, 4);
    });
    EXPECT_EQ(after_launch(noon), "time_manipulated");
    // The mark stays even when the clock is ahead again.
    EXPECT_EQ(after_launch(noon + 20 * 86'400), "time_manipulated");
}

class room_files : public launches {
protected:
    static json item(const char* container) {
        return {{"position", container ? json{{"parent_idx", container}} : json::object()}};
    }
    // The items that are left and the version, after a start.
    json repaired(const char* room, json file) {
        write(room, file.dump());
        launch([] { run(started); });
        file = json::parse(read(room));
        json left = json::array();
        for (const auto& [name, entry] : file["items"].items()) left.push_back(name);
        return {file.value("app_version", json()), left};
    }
};

TEST_F(room_files, of_older_versions_lose_what_is_gone) {
    const json cafeteria = {{"toothbrush_2", item("shelf")}, {"toothpaste", item("shelf")}, {"sponge", item("shelf")},
                            {"cup", item("sink_washing")}, {"plate", item("table")}};
    // Versions may be text or numbers. Before 1.1 everything from the shelf and the washing sink
    // goes; at 1.1 the toothbrush and toothpaste stay; at 1.15 nothing is touched, not even the
    // version.
    EXPECT_EQ(repaired("cafeteria", {{"app_version", "1.05"}, {"items", cafeteria}}), json({1.4, {"plate"}}));
    EXPECT_EQ(repaired("cafeteria", {{"app_version", 1.1}, {"items", cafeteria}}), json({1.4, {"plate", "toothbrush_2", "toothpaste"}}));
    EXPECT_EQ(repaired("cafeteria", {{"app_version", "1.15"}, {"items", cafeteria}}),
              json({"1.15", {"cup", "plate", "sponge", "toothbrush_2", "toothpaste"}}));
    const json hall = {{"aquarium_food", item("shelf")}, {"ball", item(nullptr)}, {"book", item("shelf")}, {"note", json::object()}};
    // No version counts as an old one. The ball goes because its position names no container,
    // while the note, without any position, stays.
    EXPECT_EQ(repaired("hall", {{"items", hall}}), json({1.4, {"book", "note"}}));
}

}  // namespace
