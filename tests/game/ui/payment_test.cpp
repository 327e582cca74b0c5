/*
 * Plays gestures on two prices and checks which of them count as a payment. Each table row moves a
 * finger, lets time pass and compares the counter that the prices' touch handlers raise. Every row
 * runs twice, first paying within the touch event and then only after the price has bounced,
 * because the handlers read a shared flag at each event. The counter is emptied after each row,
 * and a long pause keeps one row's taps from running into the next.
 */
#include "game/ui/payment.hpp"

#include "engine/held_touch.hpp"
#include "engine/tap_run.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/lib_ui.hpp"
#include "tests/game/ui/small_game.hpp"

namespace {

using engine::touch_phase;

class a_price : public small_game {
protected:
    void SetUp() override {
        start();
        shop = engine::create<engine::group>();
        for (const float x : {100.f, 200.f}) {
            auto& price = shop->add<engine::rectangle>(60.f, 40.f);
            price.x = x, price.y = 100;
            price.touch = [this, &price](const engine::touch_event& e) {
                if (!is_held(e)) return true;
                // is_paid answers within the event, so its result is added here. pay_after_bounce
                // calls back later, so its payment counts only once the test has let time run.
                if (!bounces) paid += is_paid(e, price, *shop);
                else pay_after_bounce(e, price, *shop, [this] { ++paid; });
                return true;
            };
        }
        lib_ui::new_button({.icon = "home", .x = 300, .y = 100, .callback = [] {}});
    }
    static void finger(touch_phase phase, float x, float y = 100) { engine::touch::finger(phase, 1, x, y), run(20); }

    engine::ref<engine::group> shop;
    bool bounces = false;
    int paid = 0;
};

TEST_F(a_price, is_paid_by_a_tap_on_it_and_by_nothing_else) {
    const struct {
        const char* what;
        std::function<void()> touch;
        // The two differ only where the home button is touched after the price: a payment made at
        // once stands, one that still bounces is dropped.
        int paid, after_bounce;
    } all[] = {
        {"a tap", [] { tap({100, 100}); }, 1, 1},
        {"a trembling finger", [] { finger(touch_phase::began, 100), finger(touch_phase::moved, 103),
                                    finger(touch_phase::ended, 101); }, 1, 1},
        {"two quick taps", [] { tap({100, 100}), tap({100, 100}); }, 1, 1},
        {"two prices", [] { tap({100, 100}), tap({200, 100}); }, 2, 2},
        {"slides off", [] { finger(touch_phase::began, 100), finger(touch_phase::ended, 150); }, 0, 0},
        {"slides on it", [] { finger(touch_phase::began, 80), finger(touch_phase::ended, 125); }, 0, 0},
        {"comes from elsewhere", [] { finger(touch_phase::began, 50), finger(touch_phase::ended, 100); }, 0, 0},
        {"cancelled", [] { finger(touch_phase::began, 100), finger(touch_phase::cancelled, 100); }, 0, 0},
        {"covered", [] { finger(touch_phase::began, 100), forget_presses(), finger(touch_phase::ended, 100); }, 0, 0},
        {"home before", [] { tap({300, 100}), tap({100, 100}); }, 0, 0},
        {"home after", [] { tap({100, 100}), tap({300, 100}); }, 1, 0},
        {"home held after", [] { tap({100, 100}), finger(touch_phase::began, 300), run(300),
                                 finger(touch_phase::ended, 300); }, 1, 0},
    };
    for (const auto& [what, touch, at_once, after_bounce] : all)
        for (const bool later : {false, true}) {
            bounces = later;
            // Long enough for a bounce to end and, being over a second, for the run of taps to end
            // too.
            touch(), run(1200);
            // The exchange empties the counter even when the expectation fails, so one bad row
            // doesn't spoil the next.
            EXPECT_EQ(std::exchange(paid, 0), later ? after_bounce : at_once) << what << (later ? ", after its bounce" : "");
        }
}

// A child taps on and on, every half second. Whoever pauses for a second means what he taps next.
TEST_F(a_price, is_paid_once_by_a_run_of_taps_and_only_when_it_was_there_before) {
    auto& price = *shop->children()[0];
    // Counts down to zero, so taps must not be negative. Each tap ends with its pause of 500, the
    // last one too.
    const auto taps_on = [](int taps, float x = 100) { for (; taps; --taps) tap({x, 100}), run(500); };
    const auto behind_a_button = [&] {
        lib_ui::new_button({.icon = "star", .x = 100, .y = 100, .callback = [](round_button& it) { it.remove(); }});
        taps_on(7);
    };
    // A row that needs a break adds run(600) to the 500 that taps_on ends with: 1100, just over
    // the second that makes the next tap count anew.
    const struct {
        const char* what;
        std::function<void()> taps;
        int paid;
    } all[] = {
        {"on and on", [&] { taps_on(9); }, 1},
        {"twice, after a look", [&] { taps_on(3), run(600), taps_on(2); }, 2},
        {"beside it first", [&] { taps_on(2, 65), taps_on(1); }, 1},
        {"on another first", [&] { taps_on(1, 200), taps_on(1); }, 2},
        {"one that appears", [&] { price.visible = false, taps_on(2), price.visible = true, taps_on(7); }, 0},
        {"one that has appeared", [&] { price.visible = false, taps_on(2), price.visible = true, taps_on(2), run(600),
                                        taps_on(1); }, 1},
        {"one that hops and scrolls", [&] { taps_on(1, 65), price.x = 90, price.set_scale(1.1f), taps_on(1);
                                            // The rows share this price, so it goes back to its
                                            // place. Its scale stays.
                                            price.x = 100; }, 1},
        {"one that he has changed", [&] { taps_on(2, 65), engine::tap_run::renew(price), taps_on(1); }, 0},
        {"and taps again", [&] { taps_on(2, 65), engine::tap_run::renew(price), taps_on(4); }, 1},
        {"one behind a button that goes", behind_a_button, 0},
    };
    for (const auto& [what, taps, expected] : all)
        for (const bool later : {false, true}) {
            bounces = later;
            taps(), run(1200);
            EXPECT_EQ(std::exchange(paid, 0), expected) << what << (later ? ", after its bounce" : "");
        }
}

}  // namespace
