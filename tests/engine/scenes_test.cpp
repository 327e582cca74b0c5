/*
 * Tests how scenes are built, shown, replaced and covered by overlays. Each scene notes its steps
 * in one shared string, and the tests compare that string with the expected order. A scene removes
 * itself once it is hidden, so going back to it builds it anew. Switches with an effect need time
 * to run, the others are over when the call returns.
 */
#include "engine/scenes.hpp"

#include <map>

#include "engine/display/picture.hpp"
#include "engine/guard.hpp"
#include "engine/stage.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

// Outside of the fixture because the scenes are made by functions that know nothing of the test.
std::string told;

// Notes each of its steps: "a:create", "a:will_show" …
struct room : scene {
    void note(const char* what) { told += name + ":" + what + " "; }
    void create(const json& params) override {
        note("create");
        if (params.contains("broken")) throw std::runtime_error("oops");
        view->add<rectangle>(480, 320);
    }
    void show(scene_phase phase) override { note(phase == scene_phase::will ? "will_show" : "did_show"); }
    void hide(scene_phase phase) override {
        note(phase == scene_phase::will ? "will_hide" : "did_hide");
        // Removes the scene from within its own step, which is why "destroy" follows "did_hide"
        // directly in the expected texts.
        if (phase == scene_phase::did) scenes::remove(name);
    }
    void destroy() override { note("destroy"); }
};

class a_scene : public stepping {
protected:
    a_scene() {
        for (const char* name : {"a", "b", "shop"}) scenes::define(name, [] { return std::make_unique<room>(); });
        told.clear();
    }
    ~a_scene() override { scenes::remove_all(), set_error_listener({}); }
    // Returns the notes so far and empties them, so each check sees only what is new.
    std::string take() { return std::exchange(told, {}); }
};

TEST_F(a_scene, is_built_behind_the_current_one_and_then_takes_its_place) {
    EXPECT_TRUE(scenes::go_to("a"));
    EXPECT_EQ(take(), "a:create a:will_show a:did_show ");
    scene* next = scenes::load("b");
    ASSERT_TRUE(next);
    EXPECT_FALSE(next->view->shown());
    EXPECT_EQ(scenes::current(), "a");
    ref<group> old = scenes::find("a")->view;

    EXPECT_TRUE(scenes::go_to("b"));
    // "b:create" comes from load and isn't repeated by go_to. The old scene is gone before the new
    // one hears that it is shown.
    EXPECT_EQ(take(), "b:create a:will_hide b:will_show a:did_hide a:destroy b:did_show ");
    EXPECT_EQ(scenes::current() + scenes::previous(), "ba");
    EXPECT_TRUE(next->view->shown());
    EXPECT_FALSE(old);
}

TEST_F(a_scene, comes_in_with_an_effect_that_a_newer_switch_cuts_short) {
    scenes::go_to("a");
    take();
    scenes::go_to("b", "crossFade", 200);
    EXPECT_EQ(take(), "b:create a:will_hide b:will_show ");
    // Half of the effect's time: the new scene is still partly transparent and the old one is
    // still there.
    run(100);
    EXPECT_LT(scenes::find("b")->view->alpha, 1);
    EXPECT_TRUE(scenes::find("a")->view->shown());
    scenes::go_to("a");
    EXPECT_EQ(scenes::current(), "a");
    // The unfinished switch is first brought to its end, then the new one runs from its beginning.
    // "a" is created again because hiding destroyed it.
    EXPECT_EQ(take(), "a:did_hide a:destroy b:did_show "
                      "a:create b:will_hide a:will_show b:did_hide b:destroy a:did_show ");
}

TEST_F(a_scene, that_cannot_be_loaded_changes_nothing) {
    int errors = 0;
    set_error_listener([&](auto&) { ++errors; return true; });
    scenes::go_to("a");
    EXPECT_FALSE(scenes::go_to("nowhere"));
    // This scene fails in its create, after it was found, and must not be left behind half built.
    EXPECT_FALSE(scenes::go_to("b", "none", 0, {{"broken", true}}));
    EXPECT_EQ(errors, 2);
    EXPECT_EQ(scenes::current(), "a");
    EXPECT_EQ(scenes::find("b"), nullptr);
}

TEST_F(a_scene, keeps_touches_from_what_a_modal_overlay_covers) {
    scenes::go_to("a");
    int touches = 0;
    scenes::find("a")->view->touch = [&](const touch_event&) { return ++touches, true; };
    take();
    scenes::show_overlay("shop", {.time = 200});
    EXPECT_LT(scenes::find("shop")->view->y, -300);
    // The overlay is still sliding in from above, but the scene below must already be out of
    // reach.
    touch::finger(touch_phase::began, 1, 100, 100);
    run(300);
    EXPECT_EQ(touches, 0);
    EXPECT_EQ(scenes::find("shop")->view->y, 0);
    EXPECT_EQ(scenes::current() + scenes::overlay(), "ashop");
    // The covered scene isn't told to hide, so no step of "a" appears here.
    EXPECT_EQ(take(), "shop:create shop:will_show shop:did_show ");

    scenes::hide_overlay("slideUp", 200);
    run(300);
    EXPECT_EQ(take(), "shop:will_hide shop:did_hide shop:destroy ");
    EXPECT_EQ(scenes::overlay(), "");
    touch::finger(touch_phase::moved, 1, 101, 100);
    step();
    EXPECT_EQ(touches, 1);
    // Ends the finger's touch while the counter used by the handler still exists, and leaves no
    // touch to the next test.
    touch::cancel_all();
}

TEST_F(a_scene, is_still_there_when_its_overlay_goes_at_the_end) {
    scenes::go_to("a");
    scenes::show_overlay("shop", {.time = 0});
    take();
    scenes::remove_all();
    EXPECT_EQ(take(), "shop:will_hide shop:did_hide shop:destroy a:will_hide a:did_hide a:destroy ");
}

TEST_F(a_scene, leaves_variables_to_the_next) {
    scenes::set_variable("reward", 0.5);
    EXPECT_EQ(scenes::variable("reward"), 0.5);
    // Setting null removes the variable, as the empty list below shows.
    scenes::set_variable("reward", nullptr);
    EXPECT_TRUE(scenes::variable("reward").is_null());
    EXPECT_TRUE(scenes::variables().empty());
}

}  // namespace
