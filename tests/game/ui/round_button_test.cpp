/*
 * Drives round buttons with fingers, with code and with scene changes, and checks when they act.
 * The callbacks of a button append words to one string, so a single comparison shows what was
 * told, how often and in which order. Normally a release starts a bounce and the callback follows
 * when it ends, which is why most tests let 400 pass before they look. Buttons made by the fixture
 * share one place unless a test moves them, so a test that makes several must mind which one lies
 * under the finger.
 */
#include "game/ui/round_button.hpp"

#include "game/frame/application.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/lib_ui.hpp"
#include "tests/game/ui/small_game.hpp"

namespace {

using engine::touch_phase;

class a_button : public small_game {
protected:
    void SetUp() override { start(); }

    // Overwrites the place and both of these callbacks, whatever the caller has set. Other
    // parameters, such as began_callback, get through.
    round_button& make(button_params params = {}) {
        if (params.icon.empty()) params.icon = "home";
        params.x = 100, params.y = 100;
        params.callback = [this] { told += "pressed "; };
        params.lose_focus_callback = [this] { told += "left "; };
        return lib_ui::new_button(params);
    }
    // One finger id for all phases, so that began, moved and ended belong to the same touch.
    static void finger(touch_phase phase, float x, float y = 100) { engine::touch::finger(phase, 1, x, y), run(20); }
    std::string told;
};

TEST_F(a_button, shrinks_bounces_and_then_acts_once) {
    auto& button = make();
    finger(touch_phase::began, 110);
    EXPECT_FLOAT_EQ(button.x_scale, 0.9f);
    EXPECT_TRUE(button.item("active")->visible);
    finger(touch_phase::ended, 110);
    EXPECT_EQ(told, "");
    tap({100, 100});                       // a hasty second tap
    run(400);
    EXPECT_EQ(told, "pressed ");
    EXPECT_FLOAT_EQ(button.x_scale, 1);
    EXPECT_FALSE(button.item("active")->visible);
    EXPECT_EQ(engine::touch::focus(), nullptr);
}

// Without a bounce to wait for, each tap tells its word before any further time has run. A toggle
// is the exception and takes two quick taps as one.
TEST_F(a_button, that_acts_at_once_hears_each_of_several_quick_taps) {
    auto& steps = make({.at_once = true});
    for (int i = 0; i < 3; ++i) tap({100, 100});
    EXPECT_EQ(std::exchange(told, ""), "pressed pressed pressed ");
    // Shows that no late press follows, and ends the run of taps, so that the next button at this
    // place takes its first tap.
    run(1100);
    EXPECT_EQ(told, "");
    EXPECT_FLOAT_EQ(steps.x_scale, 1);
    steps.remove();

    make({.at_once = true, .is_toggle = true});
    tap({100, 100}), tap({100, 100});
    EXPECT_EQ(told, "pressed ") << "a double tap would switch it on and off";
}

TEST_F(a_button, leaves_the_next_touch_to_others_while_it_bounces) {
    make();
    auto& sheet = engine::create<engine::rectangle>(50.f, 50.f);
    sheet.x = 300, sheet.y = 100;
    // The comma drops the string and answers true, so the sheet claims the whole touch. Only began
    // leaves a word.
    sheet.touch = [&](const engine::touch_event& e) { return told += e.phase == touch_phase::began ? "drawn " : "", true; };
    tap({100, 100});
    finger(touch_phase::began, 300);
    EXPECT_EQ(told, "drawn ");
    run(400);
    EXPECT_EQ(told, "drawn pressed ");
}

TEST_F(a_button, acts_whatever_moves_it_meanwhile) {
    auto& button = make();
    tap({100, 100}), run(100);
    EXPECT_TRUE(application::interface_blocked()) << "the back key would ask whether to leave";
    // The hint starts while the button still bounces from the tap 100 earlier. It must not swallow
    // the press that is waiting.
    button.bounce_hint(), run(400);
    EXPECT_EQ(told, "pressed ");
    EXPECT_FALSE(button.item("active")->visible);
    EXPECT_FALSE(application::interface_blocked());
    tap({100, 100}), run(400);
    EXPECT_EQ(told, "pressed pressed ");
}

TEST_F(a_button, does_nothing_in_a_scene_where_it_was_not_pressed) {
    engine::scenes::go_to("scene_hall"), run(100);
    make({.scene = "scene_wardrobe"});
    make().x = 200;
    tap({100, 100}), run(150);
    // This press comes 150 after the one that leads away, so its bounce would end in another
    // scene. Only the first button's word is told.
    tap({200, 100}), run(1500);
    EXPECT_EQ(engine::scenes::current(), "scene_wardrobe");
    EXPECT_EQ(std::exchange(told, ""), "pressed ");
    // The second button has outlived the change and acts again when it is pressed in the new
    // scene.
    tap({200, 100}), run(400);
    EXPECT_EQ(told, "pressed ");
}

TEST_F(a_button, does_nothing_when_something_has_come_over_it_under_the_finger) {
    // Made first, so it lies below the buttons of the loop and gets the finger only when they are
    // gone.
    auto& toggle = make({.at_once = true, .is_toggle = true});
    for (const bool at_once : {false, true}) {
        auto& button = make({.at_once = at_once});
        finger(touch_phase::began, 100);
        forget_presses();
        finger(touch_phase::ended, 100), run(400);
        EXPECT_EQ(std::exchange(told, ""), "left ");
        finger(touch_phase::began, 100);
        lib_interface::wait_for_scene();
        run(400);
        EXPECT_EQ(std::exchange(told, ""), "left ") << "it is cancelled, which else counts as a release";
        // Takes back the blocking of touches, which the next round needs.
        engine::touch::give_all_to(nullptr), lib_interface::disable_touch(false);
        EXPECT_FALSE(button.item("active")->visible);
        button.remove();
        run(1000);                         // else a finger that taps on would find another button there
    }
    finger(touch_phase::began, 100);
    forget_presses();
    finger(touch_phase::ended, 100), run(400);
    EXPECT_FALSE(toggle.item("active")->visible) << "it shows what is switched";
}

// What has come under it hops first. What would cost something waits until he has looked.
TEST_F(a_button, takes_the_second_tap_of_a_finger_that_taps_on_unless_it_costs_something) {
    for (const bool costs : {false, true}) {
        // A tap on the empty place begins the run, so that the button then appears under a finger
        // that is already tapping.
        tap({100, 100}), run(400);
        auto& button = make({.costs = costs});
        tap({100, 100}), run(400);
        EXPECT_EQ(told, "");
        for (int taps = 0; taps < 5; ++taps) tap({100, 100}), run(400);
        // While the taps go on, a free button has been pressed at least once and a costly one not
        // at all.
        EXPECT_EQ(std::exchange(told, "").empty(), costs);
        // After the pause even the costly button acts on a single tap.
        run(1000), tap({100, 100}), run(400);
        EXPECT_EQ(std::exchange(told, ""), "pressed ");
        button.remove();
        run(1000);
    }
}

TEST_F(a_button, that_is_disabled_under_a_finger_is_let_go) {
    auto& button = make();
    finger(touch_phase::began, 100);
    button.disable(true);
    EXPECT_FLOAT_EQ(button.x_scale, 1);
    // Enabling it again before the release must not revive the press: the finger was let go when
    // the button was disabled, and "left " is told just once.
    button.disable(false);
    finger(touch_phase::ended, 100);
    finger(touch_phase::began, 300);
    finger(touch_phase::ended, 300), run(400);
    EXPECT_EQ(told, "left ");
}

TEST_F(a_button, is_left_by_a_finger_beyond_its_circle) {
    make();
    finger(touch_phase::began, 100);
    finger(touch_phase::moved, 126);       // its radius is 26.5
    // 126 is 26 from the centre and still inside 26.5; 127 is 27 away and outside.
    finger(touch_phase::moved, 127);
    EXPECT_EQ(told, "left ");
    finger(touch_phase::moved, 100);       // coming back doesn't count
    finger(touch_phase::ended, 100), run(500);
    EXPECT_EQ(told, "left ");
}

// The state flips when the finger comes down, so sliding off to 300 neither undoes it nor counts
// as leaving: the callback still tells "pressed ".
TEST_F(a_button, toggles_under_the_finger) {
    std::vector<bool> states;
    button_params params{.is_toggle = true};
    params.began_callback = [&](bool active) { states.push_back(active); };
    auto& button = make(params);
    finger(touch_phase::began, 100);
    finger(touch_phase::moved, 300);
    finger(touch_phase::ended, 300), run(400);
    EXPECT_TRUE(button.is_toggle_active());
    button.press(), run(400);
    EXPECT_FALSE(button.is_toggle_active());
    EXPECT_EQ(states, (std::vector<bool>{true, false}));
    EXPECT_EQ(told, "pressed pressed ");
}

TEST_F(a_button, is_pressed_by_code_as_far_as_it_may) {
    auto& button = make();
    button.alpha = 0.5f;
    button.press(), run(400);
    EXPECT_EQ(told, "");
    // The button is still half transparent, which stopped the plain press above. The first true
    // gets past that, but not past the grey look below.
    button.press(true, true);              // without its animation at once
    EXPECT_EQ(told, "pressed ");
    button.grayscale(true);
    button.press(true), run(400);
    EXPECT_EQ(told, "pressed ");
    button.grayscale(false);
    button.disable(true);
    EXPECT_FALSE(button.on_touch({}));     // what lies below gets the touch
}

TEST_F(a_button, leads_to_its_scene_after_its_callback) {
    engine::scenes::go_to("scene_hall"), run(100);
    auto& button = make({.scene = "scene_wardrobe", .scene_params = {{"from", "test"}}});
    // The second press falls into the bounce of the first and is lost. The button stays disabled
    // once it leads away.
    button.press(), button.press(), run(1200);
    EXPECT_EQ(told, "pressed ");
    EXPECT_TRUE(button.disabled());
    EXPECT_EQ(engine::scenes::current(), "scene_wardrobe");
    EXPECT_EQ(plain_room::created_with, engine::json({{"from", "test"}}));
}

TEST_F(a_button, has_every_look) {
    int x = 0;
    for (const char* icon : {"star", "inside", "play", "potion", "map", "fish", "home", "cmd_z"}) {
        auto& button = make({.icon = icon});
        // One column for each icon, 55 apart from 30 to 415. Only this line counts x up; the other
        // looks copy the place from this button.
        button.x = 30 + 55.f * x++, button.y = 60;
        auto& pressed = make({.icon = icon});
        pressed.x = button.x, pressed.y = 120;
        pressed.set_active(true);
        auto& grey = make({.icon = icon});
        grey.x = button.x, grey.y = 180;
        grey.grayscale(true);
        auto& snowy = make({.icon = icon, .has_snow = true});
        snowy.x = button.x, snowy.y = 240;
        auto& dark = make({.icon = icon});
        dark.x = button.x, dark.y = 300;
        dark.brighten(true, -0.3f);
    }
    // Nothing is compared here: the picture is for the eye, and the test fails only if an error is
    // reported on the way.
    run(300), photograph("buttons");
}

}  // namespace
