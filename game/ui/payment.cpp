#include "game/ui/payment.hpp"

#include <cmath>

#include "engine/held_touch.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/ui_effects.hpp"

namespace {

constexpr double price_bounce = 80 + 70 + 60;  // ms

bool is_tapped(const engine::touch_event& e, const engine::display_object& shop) {
    constexpr float twitch = 20;             // points that are still a tap
    const bool slid = std::hypot(e.x - e.x_start, e.y - e.y_start) > twitch;
    return is_tap(e) && !slid && !is_press_waiting(*e.target) && !has_turned_away(shop);
}

}  // namespace

// A second tap that follows at once pays for nothing more.
bool is_paid(const engine::touch_event& e, const engine::display_object& shop) {
    if (!is_tapped(e, shop)) return false;
    after_bounce(*e.target, price_bounce);
    return true;
}

void pay_after_bounce(const engine::touch_event& e, engine::display_object& price, const engine::display_object& shop,
                      std::function<void()> pay) {
    if (!is_tapped(e, shop)) return;
    ui_effects::bounce(price, {.times = {80, 70, 60}, .scales = {0.9f, 1.1f, 1}, .name = "transition"});
    after_bounce(*e.target, price_bounce, [&shop, pay = std::move(pay)](bool counts) {
        if (counts && !has_turned_away(shop)) pay();
    });
}
