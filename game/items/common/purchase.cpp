/*
 * Shows a popup with two ways to pay, which meet in one closing step that logs the spending, sends
 * the item's own event and calls `bought`. For coins that step runs only if economy::buy answers
 * true; for a video the gain is written first and the amount is 1. The callbacks can outlive the
 * call, so they copy the purchase, but they hold the owner by reference.
 */
#include "game/items/common/purchase.hpp"

#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services.hpp"
#include "game/frame/utils/analytics.hpp"

void offer(engine::mortal& owner, const purchase& what) {
    auto done = [what](std::string_view currency, int amount) {
        economy::log_spending(currency, amount, what.item);
        engine::json details = what.details;
        details["currency"] = currency == "coins" ? "Coins" : "Video";
        if (!what.event.empty()) utils::logEvent(what.event, details);
        if (what.bought) what.bought();
    };
    auto watched = [what, done] {
        lib_database::in_one_write(what.gain);
        engine::json details = what.video_details;
        // Without a kind of its own, a video for "Biologyroom potion" is reported under that very
        // name.
        details["video_kind"] = what.video_kind.empty() ? what.item : what.video_kind;
        utils::logEvent("rewarded_video", details);
        done("video", 1);
    };
    services::lib_popups.show_popup(
        what.popup, services::popup_params{
                        .video_name = what.video,
                        .price = what.price,
                        .data = what.data,
                        .owner = owner,
                        .video_callback = [&owner, what, watched] { economy::watch_video(owner, what.video, watched); },
                        .pay_callback = [what, done] {
                            if (economy::buy(what.price, what.gain)) done("coins", what.price);
                        }});
}
