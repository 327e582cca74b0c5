/*
 * Checks the sum that is asked before something meant for grown-ups goes on: what passes, what
 * doesn't, and which buttons lead to it. A test begins the small game for a certain store, reaches
 * the dialog through ask or through a popup's button, and solves it by reading the question off
 * the screen and touching the keys. Success is reported some time after the right answer, hence
 * the runs of 1100 ms before the result is looked at.
 */
#include "game/popups/parental_gate.hpp"

#include "engine/device.hpp"
#include "engine/keys.hpp"
#include "game/popups/gate_dialog.hpp"
#include "tests/game/popups/open_popups.hpp"

namespace {

class the_parental_gate : public open_popups {
protected:
    void ask(settings_options settings = {.store = "itunes"}) {
        begin(settings);
        parental_gate::show_dialog({.success_callback = [this] { ++passed; }, .fail_callback = [this] { ++failed; }});
    }
    // Searches the stage anew at every call, and gives null once the dialog has gone. The helpers
    // below use the result unchecked, so a test has to be sure that the dialog is open.
    static gate_dialog* dialog() {
        for (auto& child : engine::stage().children())
            if (auto* found = dynamic_cast<gate_dialog*>(child.get())) return found;
        return nullptr;
    }
    static void touch(const std::string& item) { tap(dialog()->item(item)->content_bounds().centre()); }
    static void type(const std::string& digits) {
        for (char digit : digits) touch(std::string("key_") + digit);
    }
    // Reads the sum as a child would: "12 + 7" gives "19". It depends on the question being
    // written in just this form.
    static std::string answer() {
        int first = 0, second = 0;
        std::sscanf(dialog()->item<engine::text>("question")->content().c_str(), "%d + %d", &first, &second);
        return std::to_string(first + second);
    }
    int passed = 0, failed = 0;
};

TEST_F(the_parental_gate, lets_a_grown_up_through) {
    ask();
    ASSERT_TRUE(dialog());
    // The wrong digit is taken back first, so the input holds nothing but the answer.
    type("9"), touch("key_back"), type(answer());
    touch("continue");
    EXPECT_EQ(passed, 0);
    run(1100);
    EXPECT_EQ(passed, 1);
    EXPECT_FALSE(dialog());
}

TEST_F(the_parental_gate, keeps_guesses_out) {
    ask();
    touch("continue"), run(500);               // nothing typed
    type("99"), type("1"), touch("continue");  // a third digit doesn't count
    // A wrong answer empties the input and leaves the dialog open. It doesn't count as a failure;
    // that takes the cancel button.
    run(2000);
    EXPECT_EQ(passed, 0);
    ASSERT_TRUE(dialog());
    EXPECT_EQ(dialog()->item<engine::text>("input")->content(), "");
    touch("cancel");
    EXPECT_EQ(failed, 1);
    EXPECT_FALSE(dialog());
}

TEST_F(the_parental_gate, owns_the_back_key) {
    ask();
    open("out_of_coins");
    type(answer()), touch("continue");
    // The key comes while the right answer is still waiting to be reported. It closes the dialog
    // and calls off the success, and the failure isn't reported either.
    engine::keys::press({"back", true}), run(1500);
    EXPECT_FALSE(dialog());
    EXPECT_TRUE(lib_popups::open_popup()) << "the popup below heard the key";
    EXPECT_EQ(passed + failed, 0);
}

TEST_F(the_parental_gate, stands_before_a_rating) {
    begin({.store = "itunes"});
    int choice = 0;
    const services::popup_params question{.callback = [&](int answer) { choice = answer; }};
    // With the 320 ms of open this makes 820 ms before the button is pressed, which is enough for
    // it to listen.
    open("rate_dialog", question), run(500);
    press("button_rate_confirm");
    ASSERT_TRUE(dialog());
    EXPECT_FALSE(lib_popups::open_popup());
    EXPECT_EQ(choice, 0);
    // The rating popup is already gone while the sum is asked, but its callback waits: 1 comes
    // after the sum is solved. Closing the popup by a tap outside gives 2.
    type(answer()), touch("continue"), run(1100);
    EXPECT_EQ(choice, 1);

    open("rate_dialog", question);
    tap(outside), run(300);
    EXPECT_EQ(choice, 2);
}

// The question comes by itself, into the taps of a child who has just come back.
TEST_F(the_parental_gate, is_reached_from_a_rating_only_by_a_tap_that_was_aimed_at_it) {
    begin({.store = "itunes"});
    // Presses come 300 ms apart, beginning 320 or 720 ms after the popup was shown. Five in a row
    // take 1500 ms and still don't get through, so waiting alone isn't enough: it takes a pause,
    // here of 1000 ms, before a press counts.
    for (const double look : {0, 400}) {
        open("rate_dialog"), run(look);
        for (int i = 0; i < 5; ++i) {
            press("button_rate_confirm");
            ASSERT_FALSE(dialog()) << look;
        }
        run(1000);
        press("button_rate_confirm");
        ASSERT_TRUE(dialog()) << look;
        touch("cancel");
    }
}

TEST_F(the_parental_gate, stands_before_the_privacy_policy) {
    begin({.store = "itunes"});
    open("settings");
    press("button_privacy_policy");
    // The policy's alert must hold back until the sum is solved.
    EXPECT_FALSE(engine::device::alert_shown());
    type(answer()), touch("continue"), run(1100);
    EXPECT_TRUE(engine::device::alert_shown());
}

TEST_F(the_parental_gate, is_not_asked_where_the_store_does_not_want_it) {
    // For this store the success callback is called at once, within show_dialog, with no dialog
    // and no wait.
    ask({.store = "play"});
    EXPECT_EQ(passed, 1);
    EXPECT_FALSE(dialog());
}

TEST_F(the_parental_gate, never_asks_a_hard_sum_that_carries) {
    begin();
    // The sums are drawn at random, so many are tried. 23 + 45 is allowed, 27 + 45 is not, as 7 +
    // 5 carries. A sum above 99 couldn't be typed, since the input takes two digits.
    for (int i = 0; i < 2000; ++i) {
        const auto [first, second] = gate_dialog::ask(true);
        ASSERT_LE(first + second, 99);
        ASSERT_GE(second, 1);
        ASSERT_LT(first % 10 + second % 10, 10);
        ASSERT_NE(first % 10, 0);
    }
}

}  // namespace
