/*
 * Checks how popups share fingers, the back key and their callbacks with the game below. A test
 * opens a popup with callbacks that count, taps, lets time pass, and compares the counts with what
 * is still open. Time matters throughout, because a popup ignores taps when it is new: the helper
 * open already lets 320 ms pass, so tests of the first moments call show_popup themselves.
 */
#include "tests/game/popups/open_popups.hpp"

#include "game/frame/application.hpp"

namespace {

TEST_F(open_popups, close_by_a_tap_outside_only_after_a_moment) {
    begin();
    int closed = 0;
    services::lib_popups.show_popup("watch_video", services::popup_params{.close_callback = [&] { ++closed; }});
    // The first tap comes at 200 ms and is ignored; the second, at 500, closes the popup.
    run(200), tap(outside), run(300);
    EXPECT_TRUE(lib_popups::open_popup()) << "a tap in the first 300 ms";
    tap(outside), run(300);
    EXPECT_FALSE(lib_popups::open_popup());
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(application::interface_blocked());
}

TEST_F(open_popups, give_the_game_back_with_the_tap_that_closes_them) {
    begin();
    int heard = 0, closed = 0;
    // Stands in for the room: it lies behind everything and counts the touches that get past the
    // popup. The comma makes the handler return true for every phase, while just the beginnings
    // are counted.
    auto& room = engine::create<engine::rectangle>(2000.f, 2000.f);
    room.to_back();
    room.touch = [&](const engine::touch_event& e) { return heard += e.phase == engine::touch_phase::began, true; };
    const services::popup_params params{.close_callback = [&] { ++closed; }};

    open("out_of_coins", params);
    // Read before the taps, as there may be no popup to ask afterwards.
    const engine::point cross = shown().close_button()->content_bounds().centre();
    tap(cross), tap(cross);                      // a double tap means the popup
    EXPECT_EQ(std::exchange(heard, 0), 0);
    // The popup is still on its way out here, but a tap in another place already belongs to the
    // game. The close callback comes once, however many taps there were.
    tap(outside);
    EXPECT_EQ(std::exchange(heard, 0), 1);
    run(1100);
    EXPECT_FALSE(lib_popups::open_popup());
    EXPECT_EQ(std::exchange(closed, 0), 1);

    open("out_of_coins", params), run(100);
    // Two taps in the same place outside count as a double tap as well, so neither reaches the
    // room.
    tap(outside), tap(outside);
    EXPECT_EQ(heard, 0);
    // Opening the next popup while the last one is still leaving must not lose the callback of the
    // last: it has been called by now.
    open("magic_broom");                         // by the next tap, for instance
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(shown().popup_kind, "magic_broom");
}

// Every half second, about there.
TEST_F(open_popups, take_nothing_from_a_finger_that_taps_on_and_let_it_close_them_with_its_second_tap) {
    begin();
    session.video_ads = true, tavrin_settings.rewarded_videos_disabled = false;
    int answers = 0;
    const auto answer = [&] { ++answers; };
    open("magic_broom");
    const auto place = [](const char* button) { return shown().item(button)->content_bounds().centre(); };
    const struct {
        engine::point at;
        int ignored;
    } all[] = {{place("button_buy"), 9}, {place("button_watch_video"), 9}, {place("button_close"), 1}, {outside, 1}};
    // The first popup served to find out where the buttons are. It goes at once, so that the next
    // one opens onto a finger that is already tapping there.
    lib_popups::close_at_once();
    for (const auto& [at, ignored] : all) {
        tap(at);
        open("magic_broom", {.video_callback = answer, .pay_callback = answer, .close_callback = answer});
        // The finger wanders by 0, 5 and 10, as a real one does, and is still taken for the same.
        // Buttons that pay or show a video ignore all 9 taps, 4500 ms of them; those that close
        // ignore just the first.
        for (int taps = 0; taps < ignored; ++taps) tap({at.x + 5.f * float(taps % 3), at.y}), run(500);
        EXPECT_EQ(answers, 0);
        // This makes 1100 ms since the last tap.
        if (ignored > 1) run(600);         // who pauses means it
        tap(at), run(300);
        EXPECT_EQ(std::exchange(answers, 0), 1);
    }
}

TEST_F(open_popups, take_no_coins_before_their_price_can_be_seen) {
    begin();
    int paid = 0;
    open("magic_broom", {.pay_callback = [&] { ++paid; }});
    const engine::point price = shown().item("button_buy")->content_bounds().centre();
    // Ignored at 320 ms after the popup was shown; the same tap at 720 pays.
    tap(price), run(400);
    EXPECT_EQ(paid, 0);
    tap(price), run(400);
    EXPECT_EQ(paid, 1);
}

TEST_F(open_popups, are_one_at_a_time) {
    begin();
    int closed = 0;
    services::lib_popups.show_popup("out_of_coins", services::popup_params{.close_callback = [&] { ++closed; }});
    run(250);
    // A reference that becomes empty when the popup is destroyed, which happens as soon as the
    // second one is shown. A popup pushed out like this doesn't call its close callback, so closed
    // stays at 0.
    const engine::ref<popup> first = shown();
    services::lib_popups.show_popup("magic_broom", services::popup_params());
    EXPECT_FALSE(first);
    // The second popup has a waiting time of its own: this tap at 200 ms is ignored, though the
    // first one was open long before.
    run(200), tap(outside), run(300);
    ASSERT_TRUE(lib_popups::open_popup()) << "the darkness has to be armed again";
    EXPECT_EQ(shown().popup_kind, "magic_broom");
    EXPECT_EQ(closed, 0);
}

TEST_F(open_popups, answer_the_back_key_once_they_are_open) {
    begin();
    EXPECT_FALSE(lib_popups::on_back_button_pressed());
    services::lib_popups.show_popup("out_of_coins", services::popup_params());
    EXPECT_TRUE(application::interface_blocked());
    // True means that the key was used up. While the popup opens it is used up without effect;
    // once open, the same key closes it. With no popup there the answer is false, and the key is
    // left to others.
    EXPECT_TRUE(lib_popups::on_back_button_pressed()) << "swallowed while it opens";
    run(400);
    EXPECT_FALSE(application::interface_blocked());
    EXPECT_TRUE(lib_popups::open_popup());
    EXPECT_TRUE(lib_popups::on_back_button_pressed());
    run(400);
    EXPECT_FALSE(lib_popups::open_popup());
}

TEST_F(open_popups, leave_the_game_touchable_when_one_cannot_be_built) {
    begin();
    int errors = 0, closed = 0;
    // This takes over from the listener that reports to the fixture, and the local count hides the
    // fixture's list, so the wanted error doesn't fail the test.
    engine::set_error_listener([&](const engine::error_report&) { ++errors; return true; });
    // A number where the icon should be makes the building fail. The close callback is called all
    // the same, so whoever opened the popup isn't left waiting.
    open("magic_broom", {.data = {{"icon", 5}}, .close_callback = [&] { ++closed; }});
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(closed, 1) << "its opener goes on";
    EXPECT_FALSE(lib_popups::open_popup());
    EXPECT_TRUE(lib_popups::is_enabled());
    open("no such kind");
    EXPECT_TRUE(lib_popups::is_enabled());
}

TEST_F(open_popups, leave_the_game_touchable_while_no_shop_is_open) {
    begin({.store = "play"});
    auto& hud = *lib_interface::interface;
    std::vector<bool> blocked;
    // The interface is blocked by the tap and has to be released again within the 500 ms, in that
    // order.
    engine::events::listen(hud, "interface_disable", [&](const engine::event& e) { blocked.push_back(e.fields["mode"]); });
    tap(hud.item("coin_counter")->content_bounds().centre());
    run(500);
    EXPECT_EQ(blocked, (std::vector{true, false}));
}

TEST_F(open_popups, call_nobody_back_who_has_gone) {
    begin();
    int paid = 0;
    auto& buyer = engine::create<game_object>();
    open("magic_broom", {.price = 2, .owner = buyer, .pay_callback = [&] { ++paid; }});
    // The popup stays open without its owner, and its button can still be pressed, but the
    // callback is dropped.
    buyer.destroy();
    press("button_buy");
    EXPECT_EQ(paid, 0);
}

TEST_F(open_popups, act_only_on_a_release_inside_the_button) {
    begin();
    int paid = 0;
    open("magic_broom", {.pay_callback = [&] { ++paid; }});
    auto& button = *shown().item("button_buy");
    const auto at = button.content_bounds().centre();
    // Gets past the time in which the button ignores taps, so that it is the release that decides
    // here.
    run(400);
    // Two ways not to buy: the finger slides 100 down and is lifted there, or it stays on the
    // button and the touch is cancelled. Both must let the button spring back to full size, and
    // the press at the end shows that it still works.
    for (const auto last : {engine::touch_phase::ended, engine::touch_phase::cancelled}) {
        engine::touch::finger(engine::touch_phase::began, 1, at.x, at.y), run(100);
        EXPECT_LT(button.x_scale, 1);
        const float down = last == engine::touch_phase::ended ? 100 : 0;
        engine::touch::finger(engine::touch_phase::moved, 1, at.x, at.y + down), run(100);
        engine::touch::finger(last, 1, at.x, at.y + down), run(400);
        EXPECT_EQ(button.x_scale, 1);
    }
    EXPECT_EQ(paid, 0);
    press("button_buy");
    EXPECT_EQ(paid, 1);
}

}  // namespace
