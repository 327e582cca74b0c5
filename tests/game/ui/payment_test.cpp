#include "game/ui/payment.hpp"

#include "engine/held_touch.hpp"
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
                if (!bounces) paid += is_paid(e, *shop);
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
            touch(), run(600);
            EXPECT_EQ(std::exchange(paid, 0), later ? after_bounce : at_once) << what << (later ? ", after its bounce" : "");
        }
}

}  // namespace
