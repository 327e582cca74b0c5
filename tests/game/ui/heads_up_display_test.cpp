/*
 * Checks the bar of buttons and counters over the game: that it fits screens of many shapes, and
 * that it answers touches, coins, videos, the album and progress. A test starts a small game and
 * goes to a scene, which sets up the one shared display in lib_interface::interface, then lets the
 * clock run and reads the display's items. Popups, videos and the album's state are replaced by
 * functions in shared hooks. They outlive a test, so each test that sets some clears them at its
 * end.
 */
#include "game/ui/heads_up_display.hpp"

#include "game/frame/economy.hpp"
#include "game/ui/album_mark.hpp"
#include "game/ui/coin_counter.hpp"
#include "game/ui/coin_rv_button.hpp"
#include "tests/game/ui/small_game.hpp"

namespace {

struct screen_shape {
    const char* name;
    int width, height;
    engine::insets notches;
    std::set<std::string> bars;  // black ones that it needs
    // Lets the test framework print the name of a shape when a case fails.
    friend std::ostream& operator<<(std::ostream& out, const screen_shape& shape) { return out << shape.name; }
};

// What is really seen: without what waits hidden in it.
engine::box seen(engine::display_object& object) {
    // What isn't a group answers with its own bounds. A group joins those of its children that are
    // shown, down through all levels, and gives an empty box if none is.
    auto* group = dynamic_cast<engine::group*>(&object);
    if (!group) return object.content_bounds();
    std::optional<engine::box> all;
    for (auto& child : group->children()) {
        if (!child->shown()) continue;
        const auto part = seen(*child);
        // The first part seen starts the box. An empty box at 0, 0 as a start would wrongly draw
        // the origin into it.
        if (!all) all = part;
        all->include({part.x_min, part.y_min}), all->include({part.x_max, part.y_max});
    }
    return all.value_or(engine::box{});
}

class every_screen : public small_game, public testing::WithParamInterface<screen_shape> {};

TEST_P(every_screen, keeps_the_buttons_on_its_edges_and_whole) {
    const auto& shape = GetParam();
    start(shape.width, shape.height, shape.notches);
    ASSERT_TRUE(engine::scenes::go_to("scene_classroom"));
    run(500);
    photograph(std::string("hud_") + shape.name, 0.5f);

    auto played = engine::screen::play_area();
    const auto notches = engine::screen::safe_area();  // as far as black bars don't hide them
    const float notch = std::max(notches.left, notches.right);
    // The larger of the two notches is kept free on both sides: 20 on the left and 0 on the right
    // move both edges in by 20.
    played.x_min += notch, played.x_max -= notch;
    auto& hud = *lib_interface::interface;
    for (auto& [name, item] : hud.items) {
        if (!item->shown()) continue;
        const auto place = seen(*item);
        EXPECT_GE(place.x_min, played.x_min) << name;
        EXPECT_LE(place.x_max, played.x_max) << name;
        EXPECT_GE(place.y_min, played.y_min) << name;
        EXPECT_LE(place.y_max, played.y_max) << name;
    }
    EXPECT_NEAR(hud.button("home_button").to_content({}).x, played.x_min + 29, 0.01);
    EXPECT_NEAR(hud.button("char_button").to_content({}).y, played.y_max - 29, 0.01);

    std::set<std::string> bars;
    // The names are compared as a whole set, so a bar that isn't needed fails the test just as a
    // missing one does.
    for (auto& [name, bar] : lib_overlay::stage->items) bars.insert(name);
    EXPECT_EQ(bars, shape.bars);
}

// The bars depend on width to height. 1280 by 1024 is 1.25 and gets them above and below, 2520 by
// 1080 is about 2.33 and gets them at the sides, while the shapes from 1.33 to 2.17 fill the
// screen.
INSTANTIATE_TEST_SUITE_P(shapes, every_screen, testing::Values(
    screen_shape{"5_4", 1280, 1024, {}, {"top", "bottom"}},
    screen_shape{"4_3", 1024, 768, {}, {}},
    screen_shape{"3_2", 960, 640, {}, {}},
    screen_shape{"16_9", 1136, 640, {}, {}},
    screen_shape{"19_9_notch", 2436, 1125, {37, 0, 37, 18}, {}},
    screen_shape{"21_9", 2520, 1080, {}, {"left", "right"}},
    screen_shape{"21_9_notch", 2520, 1080, {30, 0, 0, 0}, {"left", "right"}}),
    [](auto& shape) { return std::string(shape.param.name); });

class the_display : public small_game {
protected:
    // Starts a new game with each call and returns the shared display, so a test may open several
    // in turn with other settings.
    heads_up_display& open(const char* scene = "scene_classroom", settings_options settings = {}) {
        start(1136, 640, {}, settings);
        // An ASSERT would return without a value, which a function with a result can't do, so this
        // only notes the failure and goes on.
        EXPECT_TRUE(engine::scenes::go_to(scene));
        run(100);
        return *lib_interface::interface;
    }
};

TEST_F(the_display, is_one_for_the_run_and_set_up_for_each_screen) {
    auto& hud = open("scene_hall");
    EXPECT_FALSE(hud.button("home_button").visible);
    // These two states are left behind on purpose. Setting up the display for the next room must
    // clear them, although the object itself stays the same.
    hud.button("album_button").disable(true);
    hud.button("char_button").set_active(true);

    EXPECT_EQ(&lib_interface::create_interface({.room = "wardrobe"}), &hud);
    EXPECT_TRUE(hud.button("home_button").visible);
    EXPECT_FALSE(hud.button("home_button").is_in_room);
    EXPECT_FALSE(hud.button("album_button").disabled());
    EXPECT_FALSE(hud.button("char_button").is_toggle_active());
}

TEST_F(the_display, swallows_touches_while_they_are_disabled) {
    auto& hud = open();
    int cleaned = 0;
    // The button's own callback is replaced by a counter, so the test sees whether the touch got
    // through and nothing is cleaned.
    hud.button("clean_button").params.callback = [&] { ++cleaned; };
    const auto clean = hud.button("clean_button").to_content({});
    lib_interface::disable_touch(true);
    tap(clean), run(500);
    EXPECT_EQ(cleaned, 0);
    lib_interface::disable_touch(false);
    tap(clean), run(500);
    EXPECT_EQ(cleaned, 1);
}

TEST_F(the_display, keeps_a_touch_on_the_coins_from_what_lies_behind) {
    for (const char* disabled : {"true", "false"}) {
        auto& hud = open("scene_classroom", {.set = {{"shop_disabled", disabled}}});
        int opened = 0;
        auto& door = engine::create<engine::rectangle>(2000.f, 2000.f);
        // The door covers the whole screen and lies behind everything, so it counts each touch
        // that the coin counter lets through, whether the shop is disabled or not.
        door.touch = [&](const engine::touch_event&) { return ++opened, true; };
        door.to_back();
        for (const char* place : {"text", "plus_button"}) {
            tap(hud.item<coin_counter>("coin_counter")->item(place)->content_bounds().centre());
        }
        EXPECT_EQ(opened, 0) << disabled;
        // The handler refers to opened, which ends with this round, so the door has to go before.
        door.remove();
    }
}

TEST_F(the_display, sells_the_magic_broom_for_its_price_only) {
    auto& hud = open();
    services::popup_params offer;
    std::string shown;
    // Keeps what the popup was given instead of showing it, so that the test can call pay_callback
    // itself, as the player's tap on the price would.
    services::lib_popups.show_popup = [&](std::string_view kind, const services::popup_params& params) {
        shown = kind, offer = params;
    };
    int cleaned = 0;
    lib_interface::create_interface({.room = "classroom", .clean_callback = [&] { ++cleaned; }});
    lib_database::set_stats_data("coins", 3);

    hud.button("clean_button").press(), run(500);
    EXPECT_EQ(shown, "magic_broom");
    // The broom costs 2 coins: the first payment leaves 1 of 3 and cleans. The second can't be
    // paid with 1, so it must neither clean nor take the coin, but offer more coins.
    offer.pay_callback();
    EXPECT_EQ(cleaned, 1);
    EXPECT_EQ(lib_database::coins(), 1);
    offer.pay_callback();
    EXPECT_EQ(cleaned, 1);
    EXPECT_EQ(lib_database::coins(), 1);
    EXPECT_EQ(shown, "out_of_coins");
    // The function refers to local variables of this test, so it must not stay in the shared hook.
    services::lib_popups.show_popup.clear();
}

TEST_F(the_display, pays_whole_coins_and_lets_each_fly) {
    auto& hud = open();
    lib_database::set_stats_data("coins", 98);
    run(50);
    auto& counter = *hud.item<game_object>("coin_counter");
    auto number = [&] { return counter.item<engine::text>("text")->content(); };
    const float right_end = seen(counter).x_max;
    EXPECT_EQ(number(), "98");

    economy::earn(1.7);  // doubled: 3 coins and 0.4 of the next
    // The coins are in the database at once, 98 + 3 = 101, while the number on the screen waits
    // for the flying coins. After 1600 ms the first has landed and it reads 99.
    EXPECT_EQ(lib_database::coins(), 101);
    EXPECT_EQ(number(), "98");
    run(700), photograph("coin_leaves");
    run(900), photograph("coin_arrives");
    EXPECT_EQ(number(), "99");
    run(3000), photograph("coins_in");
    EXPECT_EQ(number(), "101");
    // The number has grown from two digits to three, and the counter must grow to the left only,
    // to stay at its edge.
    EXPECT_FLOAT_EQ(seen(counter).x_max, right_end);
    EXPECT_NEAR(lib_database::get_stats_data("coins_progress").get<float>(), 0.4, 0.001);
    EXPECT_NEAR(counter.item<game_object>("plus_button")->item("fill")->y_scale, 0.4, 0.001);
}

TEST_F(the_display, shows_what_was_earned_before_it_was_there) {
    start();
    // There is no display yet to let coins fly, so it has to read the state when it is made. 1.7
    // counts double, as 3 coins and 0.4 of the next; with the 10 from the start that makes 13.
    economy::earn(1.7);
    EXPECT_TRUE(engine::scenes::go_to("scene_hall"));
    const auto& counter = *lib_interface::interface->item<game_object>("coin_counter");
    EXPECT_EQ(counter.item<engine::text>("text")->content(), "13");
    EXPECT_NEAR(counter.item<game_object>("plus_button")->item("fill")->y_scale, 0.4, 0.001);
}

TEST_F(the_display, writes_few_coins_as_large_after_many_as_before) {
    const auto& number = *open().item<game_object>("coin_counter")->item<engine::text>("text");
    const float usual = number.style().size;
    lib_database::set_stats_data("coins", 12345), run(50);
    EXPECT_LT(number.style().size, usual);
    // The size must be worked out from the usual one each time. If it started from the shrunk one,
    // 900 would stay as small as 12345.
    lib_database::set_stats_data("coins", 900), run(50);
    EXPECT_EQ(number.style().size, usual);
}

TEST_F(the_display, pays_for_a_watched_video_and_hides_the_button_until_the_coins_are_in) {
    services::lib_popups.is_video_ready = [](std::string_view) { return true; };
    services::lib_ads.is_video_ready = [] { return true; };
    auto& hud = open();
    session.video_ads = true;
    run(500), photograph("coins_for_video");
    auto& button = *hud.item<coin_rv_button>("coins_rv_button");
    EXPECT_TRUE(button.visible);
    button.show_video();
    EXPECT_FALSE(button.visible);

    const int before = lib_database::coins();
    // Plays the part of the video's end. The reward is booked at once, but the button stays hidden
    // at 600 ms, while the coins still fly, and is back at 1600.
    engine::events::dispatch({"rewarded_video_event", {{"action", "playback_ended"}, {"success", true}}});
    EXPECT_EQ(lib_database::coins(), before + def_constants.shop_video_reward_amount);
    run(600), photograph("video_coins");
    EXPECT_FALSE(button.visible);
    run(1000);
    EXPECT_TRUE(button.visible);
    services::lib_popups.is_video_ready.clear(), services::lib_ads.is_video_ready.clear();
}

TEST_F(the_display, marks_the_album_when_something_waits_there) {
    auto& hud = open();
    const auto due = engine::clock::calendar() + 60;
    // Counts the seconds down to a packet that is due in 60 and stops at 0, so it doesn't turn
    // negative once the time is past.
    album_mark::packet_due_in = [=] { return std::max<std::int64_t>(due - engine::clock::calendar(), 0); };
    album_mark::what_waits = [] { return album_mark::packet_due_in() > 0 ? "" : "new packet"; };
    engine::events::dispatch({"album_event", {{"action", "recheck"}}});
    EXPECT_FALSE(hud.item("album_button_mark"));
    // The 61 seconds take the clock past the due time. No event is sent meanwhile, so the display
    // must notice by itself that the packet has come.
    run(61000);
    EXPECT_TRUE(hud.item("album_button_mark"));
    photograph("album_mark");

    // With nothing to ask any more, the next recheck must take the mark away again.
    album_mark::what_waits.clear();
    engine::events::dispatch({"album_event", {{"action", "recheck"}}});
    EXPECT_FALSE(hud.item("album_button_mark"));
    album_mark::packet_due_in.clear();
}

TEST_F(the_display, shows_progress_in_a_banner) {
    auto& hud = open();
    // The banner first shows the old count, 40, and only later the new one, 42, so the player sees
    // it rise. After about five seconds it has removed itself from the display.
    hud.new_progress_update("stars", 1, 40, 42);
    run(1000), photograph("banner");
    auto& banner = *hud.item<game_object>("progress_bar");
    EXPECT_EQ(banner.item<engine::text>("text")->content(), "40 / 100");
    run(2000);
    EXPECT_EQ(banner.item<engine::text>("text")->content(), "42 / 100");
    run(2000);
    EXPECT_FALSE(hud.item("progress_bar"));
}

}  // namespace
