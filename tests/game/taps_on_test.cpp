// A small child taps on and on at one place, faster than he sees what appears there.
#include <set>

#include "game/collections/load.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/session.hpp"
#include "game/heroes/hero.hpp"
#include "game/minigames/load.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/rooms/edit_button.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/visiting.hpp"

namespace {

// Each test begins in the hall with 200 coins. spent() counts down from that number, so a test
// that goes on after something was bought must set the coins to 200 again before it counts anew.
class who_taps_on : public visiting {
protected:
    who_taps_on() {
        lib_popups::load(), minigames::load(), collections::load();
        enter("scene_hall"), run(5000);
        lib_database::set_stats_data("coins", 200);
    }

    // Every half second, about there.
    static void tap_on(engine::point at, int taps) {
        // The x runs through 0, 4 and 8 to the right of the point and starts over, so what is
        // aimed at must reach at least 8 beyond it. The clock also runs 450 ms after the last tap,
        // which adds to any pause the caller makes next.
        for (int i = 0; i < taps; ++i) tap({at.x + 4.f * float(i % 3), at.y}), run(450);
    }
    static engine::point button(std::string_view name) {
        return lib_interface::interface->button(name).content_bounds().centre();
    }
    // On the open shelf, scrolled there.
    static engine::point locked_hero() {
        tap(button("char_button")), run(2500);
        const engine::point at{278, 216};
        const auto is_there = [&](hero_item* hero) { return hero->lock.shows_lock() && hero->content_bounds().contains(at); };
        // Each drag takes the finger 40 to the left, and the loop stops as soon as a hero who
        // still shows his lock covers the point. After nine drags it gives up and returns the
        // point all the same; whether a window opens there is for the test to check.
        for (int i = 0; i < 9 && std::ranges::none_of(room().heroes.character_objects.all(), is_there); ++i)
            drag({300, 290}, {260, 290}), run(500);
        run(1000);
        return at;
    }
    static int spent() { return 200 - lib_database::coins(); }
};

// Where a locked thing lies, so does the price in the window that it opens.
TEST_F(who_taps_on, buys_nothing_that_appears_under_his_finger) {
    // The place is a function and not a point, because finding it means tapping, scrolling or
    // looking up things in a scene that enter() must have opened first.
    const struct {
        std::string what, scene;
        std::function<engine::point()> place;
    } all[] = {
        {"a hero", "scene_hall", locked_hero},
        {"a fish", "scene_album", [] { return tap({337, 20}), run(1500), engine::point{310, 265}; }},
        {"a surprise", "scene_chemistryroom",
         [] { return engine::point{see(thing("table_potion_random").part("rv_button")).x, 232}; }},
    };
    for (const auto& [what, scene, place] : all) {
        SCOPED_TRACE(what);
        enter(scene);
        const engine::point at = place();
        // These two taps are there to open the window. The check that its buy button covers the
        // same point matters: without it, the twenty taps that follow could miss the button and
        // prove nothing.
        tap_on(at, 2);
        ASSERT_TRUE(lib_popups::open_popup());
        EXPECT_TRUE(lib_popups::open_popup()->item("button_buy")->content_bounds().contains(at));
        tap_on(at, 20);
        EXPECT_EQ(spent(), 0);
        // With the 450 ms that end tap_on, the finger has rested for 1050 ms here, and now a
        // single tap must buy.
        run(600), tap(at), run(600);
        EXPECT_GT(spent(), 0) << "who pauses means it";
        lib_database::set_stats_data("coins", 200);
        tap_on(at, 20);
        EXPECT_EQ(spent(), 0);
        lib_popups::close_at_once();
    }
}

TEST_F(who_taps_on, buys_a_potion_once_and_plays_on_for_nothing) {
    enter("scene_potions_shop");
    // Twenty taps take nine seconds, yet only 3 coins may go, the price of one potion. The tap
    // after the pause buys the second and makes it 6.
    tap_on({51, 90}, 20);
    EXPECT_EQ(spent(), 3);
    run(600), tap({51, 90});
    EXPECT_EQ(spent(), 6);

    lib_database::set_stats_data("coins", 200);
    enter("scene_crossy");
    // Gathers each kind of window met in 300 taps. The sets must be equal, so the test fails if
    // one of the two windows never came as well as if a third kind did.
    std::set<std::string> shown;
    for (int taps = 0; taps < 300; ++taps) {
        tap_on({240, 218}, 1);
        if (const auto* window = lib_popups::open_popup()) shown.insert(window->popup_kind);
    }
    EXPECT_EQ(shown, (std::set<std::string>{"continue_minigame", "game_over"}));
    EXPECT_EQ(spent(), 0);
}

// The way out appears where the door was touched.
TEST_F(who_taps_on, gets_through_a_door) {
    for (const double pause : {120, 450}) {
        enter("scene_hall");
        const engine::point middle = see(thing("door_classroom").part("button"));
        // Five quick taps span 600 ms and three slow ones 1350 ms, so the door is tried with a
        // hasty and with a steady finger.
        for (int taps = 0; taps < (pause < 200 ? 5 : 3); ++taps) tap({middle.x, middle.y + 16}), run(pause);
        run(3000);
        EXPECT_EQ(engine::scenes::current(), "scene_classroom") << pause;
    }
}

TEST_F(who_taps_on, stays_with_the_hero_whose_head_he_taps) {
    hero& dreamer = *hero::of(&invite(1, 300, 100));
    see(dreamer);
    dreamer.make_wish(true), run(400);
    // The wish is shown once only to learn where its cloud appears. It is taken back before the
    // first tap, so that this tap meets the place while it is empty and the cloud then comes up
    // under the finger.
    const engine::point cloud = dreamer.item("cloud")->content_bounds().centre();
    dreamer.make_wish(false), run(1000);
    tap(cloud);
    dreamer.make_wish(true), run(400);
    tap_on(cloud, 5);
    EXPECT_TRUE(dreamer.item("cloud")->touch) << "the wish hasn't come true";
    run(600), tap(cloud);
    EXPECT_FALSE(dreamer.item("cloud")->touch);
}

// The list of all languages comes where the button lay that shows his.
TEST_F(who_taps_on, keeps_his_language) {
    lib_popups::show_popup("settings", {}), run(1500);
    const engine::point button = lib_popups::open_popup()->item("button_languages")->content_bounds().centre();
    const engine::point at{button.x + 25, button.y + 9};
    tap_on(at, 6);
    // A language that was never set counts as 1 here, so both an untouched setting and an explicit
    // 1 pass.
    EXPECT_EQ(session.language_index.value_or(1), 1);
    run(600), tap(at), run(600);
    EXPECT_NE(session.language_index.value_or(1), 1) << "who pauses means it";
}

TEST_F(who_taps_on, buys_one_look_that_he_has_turned_to_and_takes_his_own_at_once) {
    enter("scene_wardrobe");
    decorate(true);
    auto& rug = *room().item<edit_button>("edit_rug");   // free, 5, 10 and 15 coins
    see(rug), rug.activate(true), run(1500);
    const engine::box price = rug.item<game_object>("price")->item("price_touch")->content_bounds();
    // The edge is measured from the right side of the price: 5 lies just outside it, on the arrow,
    // and -10 lies on the price itself. Each call waits 400 ms and returns what has been spent so
    // far.
    const auto tap_beside = [&](float edge) { return tap({price.x_max + edge, price.centre().y}), run(400), spent(); };
    constexpr float arrow = 5, inside = -10;
    tap_beside(arrow);
    EXPECT_EQ(tap_beside(inside), 0) << "it has just changed";
    EXPECT_EQ(tap_beside(inside), 5);
    // The arrow now leads to the look for 10 coins. Had one of the nine taps bought it, the sum
    // would be 15.
    tap_beside(arrow);
    for (int taps = 0; taps < 9; ++taps) EXPECT_EQ(tap_beside(inside), 5);
    // Two more turns pass the look for 15 coins and come round to the free one, number 1. It costs
    // nothing, so the first tap takes it without the wait that a price demands.
    tap_beside(arrow), tap_beside(arrow), tap_beside(inside);
    rug.activate(false);
    EXPECT_EQ(thing("rug").current_id, 1);
}

}  // namespace
