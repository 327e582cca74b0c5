/*
 * Sells one thing for coins or for a watched video. `sell` picks the way: the popup of `offer`, or
 * the coins at once. Both payments, `watch` and `take_coins`, end in `finish`, which logs the sale
 * before it calls `bought`.
 */
#include "game/frame/purchase.hpp"

#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/session.hpp"
#include "game/frame/utils/analytics.hpp"

namespace {

void finish(const purchase& what, std::string_view currency) {
    if (!what.event.empty()) {
        engine::json details = what.details;
        details["currency"] = currency == "coins" ? "Coins" : "Video";
        utils::logEvent(what.event, details);
    }
    what.bought(currency);
}

void watch(engine::mortal& owner, const purchase& what) {
    // The callback holds its own copy of the purchase, because `what` is a reference and may be
    // gone when the video ends.
    const bool plays = economy::watch_video(owner, what.video, [what] {
        lib_database::in_one_write(what.rent ? what.rent : what.gain);
        engine::json details = what.video_details;
        details["video_kind"] = what.video_kind.empty() ? what.item : what.video_kind;
        utils::logEvent("rewarded_video", details);
        // Booked as an amount of 1 in the currency "video", whatever the price in coins is.
        economy::log_spending("video", 1, what.video_item.empty() ? what.item : what.video_item);
        finish(what, "video");
    }, what.failed);
    if (!plays && what.refused) what.refused();
}

}  // namespace

void offer(engine::mortal& owner, const purchase& what) {
    // A price of 0 leaves the pay callback null, so that the popup has no coins to take.
    services::lib_popups.show_popup(what.popup, services::popup_params{
        .video_name = what.video, .price = what.price, .info = what.rented_until > 0, .end_time = what.rented_until,
        .data = what.data, .owner = owner,
        .video_callback = [&owner, what] { watch(owner, what); },
        .pay_callback = what.price ? std::function<void()>([what] { take_coins(what); }) : nullptr,
        .close_callback = what.declined});
}

void take_coins(const purchase& what) {
    if (economy::buy(what.account, what.price, what.item, what.gain, what.refused)) finish(what, "coins");
}

void sell(engine::mortal& owner, const purchase& what) {
    if (session.video_ads) offer(owner, what);
    else take_coins(what);
}
