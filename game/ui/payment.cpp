/*
 * Makes a price hop when it is tapped, and decides at that moment whether the tap pays. `is_paid`
 * answers at once, while `pay_after_bounce` keeps the answer and asks about the shop again when
 * the bounce is over.
 */
#include "game/ui/payment.hpp"

#include "engine/held_touch.hpp"
#include "engine/tap_run.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/meant_taps.hpp"

namespace {

bool is_tapped(const engine::touch_event& e, const engine::display_object& shop) {
    return is_tap(e) && !is_stroke(e) && !is_press_waiting(*e.target) && !has_turned_away(shop);
}

// Once in each run of taps.
bool may_pay(const engine::touch_event& e) {
    // One number for all prices, so a run that paid for one thing can't pay for another.
    static int paid_by = 0;
    const int run = engine::tap_run::number();
    // `was_there` comes first: a tap that it refuses doesn't use up the run.
    return was_there(e) && std::exchange(paid_by, run) != run;
}

}  // namespace

bool is_paid(const engine::touch_event& e, engine::display_object& price, const engine::display_object& shop) {
    if (!is_tapped(e, shop)) return false;
    hop(price);
    return may_pay(e);
}

void pay_after_bounce(const engine::touch_event& e, engine::display_object& price, const engine::display_object& shop,
                      std::function<void()> pay) {
    if (!is_tapped(e, shop)) return;
    hop(price);
    constexpr double bounce_time = hop_times[0] + hop_times[1] + hop_times[2];
    // `may_pay` is settled at the tap, so the run is spent even if the player turns away during
    // these 210 ms.
    after_bounce(*e.target, bounce_time, [&shop, pays = may_pay(e), pay = std::move(pay)](bool counts) {
        if (pays && counts && !has_turned_away(shop)) pay();
    });
}
