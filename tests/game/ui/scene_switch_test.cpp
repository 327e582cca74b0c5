/*
 * Follows the switch from one scene to another behind a loading picture: what is hidden, saved,
 * stopped and removed, and in which order. A slow scene that needs 1000 to build itself gives the
 * tests time to look in the middle, and its count of living scenes shows whether it was destroyed.
 * Each test begins in the classroom, starts a switch and runs the clock to a chosen moment. Failed
 * scenes, newer switches, restarts and ads are variations of that path.
 */
#include "engine/device.hpp"
#include "game/ui/lib_loading_screen.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/scene_restart.hpp"
#include "tests/game/ui/small_game.hpp"

namespace {

using engine::scenes::current;

// A scene that builds itself in steps and says when it is done.
class slow_scene : public game_scene {
public:
    void create(const engine::json&) override {
        ++built, ++alive_now;
        game = view->add<game_object>();
        // Announces that on_loaded_calback will come later, so the loading picture stays until the
        // timer below has called it.
        will_run_on_loaded_calback = true;
        engine::start_timer(*this, 1000, [this] { on_loaded_calback(); });
    }
    void hide(engine::scene_phase phase) override {
        // Removes itself only when it is fully hidden, which leads to destroy and brings alive_now
        // down.
        if (phase == engine::scene_phase::did) engine::scenes::remove(name);
    }
    void destroy() override { --alive_now; }
    bool hides_ui() const override { return true; }
    // alive_now goes up in create and not in the constructor, so a scene whose constructor throws
    // is never counted.
    static inline int built = 0, alive_now = 0;
};

class a_switch : public small_game {
protected:
    void SetUp() override {
        start();
        engine::scenes::define("scene_slow", [] { return std::make_unique<slow_scene>(); });
        engine::scenes::define("scene_restart", [] { return std::make_unique<scene_restart>(); });
        // The counts are static and would otherwise carry over from the test before.
        slow_scene::built = slow_scene::alive_now = 0;
        engine::scenes::go_to("scene_classroom");
        run(100);
    }
    static bool loading_shown() {
        return std::ranges::any_of(engine::stage().children(),
                                   [](auto& child) { return child->kind() == std::string("scene_switch"); });
    }
    static float buttons_alpha() { return lib_interface::interface->layers["buttons"]->alpha; }
};

TEST_F(a_switch, hides_the_building_of_the_next_scene) {
    // Use old_room only while the classroom exists; it is removed once the switch has gone
    // through.
    auto& old_room = *dynamic_cast<game_scene*>(engine::scenes::find("scene_classroom"))->game;
    int fired = 0;
    old_room.create_timer("late", 200, [&] { ++fired; });
    // One number tells three things: a late timer adds 1, a save while the classroom is current
    // adds 100, a save after that 1000. So 100 means saved once, in time, and no timer fired.
    services::room.save_state = [&] { fired += current() == "scene_classroom" ? 100 : 1000; };

    lib_ui::gotoScene_with_loading("scene_slow");
    run(600), photograph("switch_without_bar");
    EXPECT_EQ(current(), "scene_classroom");
    EXPECT_TRUE(loading_shown());
    EXPECT_FALSE(old_room.shown());
    EXPECT_EQ(fired, 100);  // the room was saved, and its timers stopped
    run(750);
    EXPECT_EQ(current(), "scene_slow");
    run(300);
    EXPECT_FALSE(loading_shown());
    EXPECT_EQ(engine::touch::focus(), nullptr);
    // The callback holds a reference to the local fired and must not outlive it.
    services::room.save_state.clear();
}

TEST_F(a_switch, lets_what_was_won_wait_until_it_can_be_seen) {
    engine::mortal room;
    int celebrated = 0;
    const auto celebrate = [&] {
        ++celebrated;
        EXPECT_FALSE(loading_shown());
    };
    lib_ui::gotoScene_with_loading("scene_slow"), run(300);
    lib_loading_screen::when_gone(room, celebrate);
    // This owner dies at the end of the line, so its celebration must never come; otherwise the
    // count below would be 2.
    lib_loading_screen::when_gone(*std::make_unique<engine::mortal>(), celebrate);  // has left meanwhile
    // A second switch starts before the first is over. The celebration has to wait for this one
    // too.
    lib_ui::gotoScene_with_loading("scene_wardrobe"), run(100);
    EXPECT_EQ(celebrated, 0);
    run(2000);
    EXPECT_EQ(celebrated, 1);
    // With no loading picture in the way it is called at once, before any time runs.
    lib_loading_screen::when_gone(room, celebrate);
    EXPECT_EQ(celebrated, 2);
}

TEST_F(a_switch, shows_a_bar_on_the_way_to_a_room) {
    lib_ui::gotoScene_with_loading("scene_wardrobe");
    engine::events::dispatch({"loading_progress", {{"time", 100}, {"progress", 0.6}}});
    // Just past the 100 that the event gives the bar to reach 0.6.
    run(110), photograph("switch_with_bar");
    run(600);
    EXPECT_EQ(current(), "scene_wardrobe");
    EXPECT_EQ(engine::scenes::find("scene_classroom"), nullptr);
}

TEST_F(a_switch, gives_way_to_a_newer_one) {
    lib_ui::gotoScene_with_loading("scene_slow");
    run(300);
    EXPECT_EQ(slow_scene::alive_now, 1);
    lib_ui::gotoScene_with_loading("scene_wardrobe");
    // The unfinished scene is destroyed within the call itself, with no time run in between.
    EXPECT_EQ(slow_scene::alive_now, 0);  // it would never be seen
    run(2000);
    EXPECT_EQ(current(), "scene_wardrobe");
    EXPECT_FALSE(loading_shown());
}

// One is unknown, one can't be read, one stops in the middle of its steps.
TEST_F(a_switch, to_what_cannot_be_built_says_why_and_leads_to_the_hall) {
    struct unreadable : slow_scene {
        unreadable() { throw std::runtime_error("a letter where a number belongs"); }
    };
    struct unfinished : slow_scene {
        void create(const engine::json& params) override {
            slow_scene::create(params);
            // Fails at 300, well before the 1000 at which the scene would report that it is
            // loaded.
            engine::start_timer(*this, 300, [this] {
                engine::report_error("the floor is missing");
                on_failed();
            });
        }
    };
    engine::scenes::define("scene_unreadable", [] { return std::make_unique<unreadable>(); });
    engine::scenes::define("scene_unfinished", [] { return std::make_unique<unfinished>(); });
    // Replaces the listener from start, which would turn each of these expected errors into a
    // failure.
    engine::set_error_listener([](auto&) { return true; });
    for (const auto& [scene, why] : {std::pair("scene_of_the_future", "no such scene"),
                                     {"scene_unreadable", "a letter where a number belongs"},
                                     {"scene_unfinished", "the floor is missing"}}) {
        // Leaves the hall first, so that being there afterwards is the result of the failed switch
        // and not a leftover.
        lib_ui::gotoScene_with_loading("scene_wardrobe"), run(1000);
        lib_ui::gotoScene_with_loading(scene), run(2000);
        EXPECT_EQ(current(), "scene_hall") << scene;
        EXPECT_FALSE(loading_shown()) << scene;
        EXPECT_EQ(slow_scene::alive_now, 0) << scene;
        EXPECT_NE(engine::last_error().find(why), std::string::npos) << engine::last_error();
        EXPECT_TRUE(engine::device::answer_alert(1)) << scene;
    }
    EXPECT_FALSE(engine::device::exit_requested());

    // Now the hall itself can't be built, so there is nothing left to fall back on and the
    // answered alert ends in a request to exit.
    engine::scenes::define("scene_hall", [] { return std::make_unique<unreadable>(); });
    lib_ui::gotoScene_with_loading("scene_wardrobe"), run(1000);
    lib_ui::gotoScene_with_loading(), run(1000);
    EXPECT_TRUE(engine::device::answer_alert(1));
    EXPECT_TRUE(engine::device::exit_requested());  // without the hall there is no game
}

TEST_F(a_switch, to_the_present_scene_opens_it_anew_as_it_was_asked) {
    lib_ui::gotoScene_with_loading("scene_classroom", lib_ui::effect_next, 250, false, {{"level", 3}});
    run(2000);
    EXPECT_EQ(current(), "scene_classroom");
    // created_with is set only in create, so finding the new level there proves that the room was
    // built again.
    EXPECT_EQ(plain_room::created_with, engine::json({{"level", 3}}));
    EXPECT_FALSE(loading_shown());
    EXPECT_EQ(engine::scenes::find("scene_restart"), nullptr);
}

TEST_F(a_switch, shows_the_buttons_of_the_rooms_only_where_the_scene_wants_them) {
    for (const auto& [scene, alpha] : {std::pair("scene_slow", 0), {"scene_slow", 0}, {"scene_hall", 1}}) {
        lib_ui::gotoScene_with_loading(scene);  // the second time, it is opened anew
        // Leaves room for the detour of opening the scene anew and for the 1000 it takes to build.
        run(3000);
        EXPECT_EQ(current(), scene);
        EXPECT_EQ(buttons_alpha(), alpha) << scene;
    }
}

TEST_F(a_switch, is_the_chance_of_an_ad_on_the_way_to_the_hall) {
    std::vector<std::string> shown;
    services::lib_ads.check_will_show_interstitial = [](std::string_view) { return true; };
    services::lib_ads.show_interstitial = [&](std::string_view placement) {
        return shown.emplace_back(placement), true;
    };
    lib_ui::gotoScene_with_loading("scene_wardrobe"), run(1000);
    EXPECT_TRUE(shown.empty());
    lib_ui::gotoScene_with_loading("scene_hall"), run(1000);
    EXPECT_EQ(shown, std::vector<std::string>{"exit_room"});
}

}  // namespace
