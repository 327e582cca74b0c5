/*
 * Lets the player pay for an offer with a video or with coins. sell goes straight to pay when the
 * session has no video ads; otherwise make_offer opens the popup, whose callbacks lead to watch or
 * pay. Both pass the means of payment to gain, and pay logs the spending only if the purchase
 * succeeded.
 */
#include "game/minigames/common/paid_offer.hpp"

#include "game/frame/economy.hpp"
#include "game/frame/services.hpp"
#include "game/frame/session.hpp"
#include "game/frame/utils/analytics.hpp"

namespace {

void watch(engine::mortal& owner, const paid_offer& offer) {
    const bool plays = economy::watch_video(owner, offer.video, [offer] {
        offer.gain("video");
        engine::json watched = offer.watched_details;
        watched["video_kind"] = offer.article;
        utils::logEvent("rewarded_video", watched);
        economy::log_spending("video", 1, offer.watched_article.empty() ? offer.article : offer.watched_article);
    }, offer.failed);
    if (!plays && offer.refused) offer.refused();
}

void pay(const paid_offer& offer) {
    if (economy::buy(offer.price, [&offer] { offer.gain("coins"); }, offer.refused))
        economy::log_spending("coins", offer.price, offer.article);
}

}  // namespace

void make_offer(engine::mortal& owner, const paid_offer& offer) {
    // The callbacks keep copies of the offer, because the player decides after this function has
    // returned and the caller's offer may be gone by then.
    services::lib_popups.show_popup(offer.popup, services::popup_params{
        .video_name = offer.video, .price = offer.price, .data = offer.data, .owner = owner,
        .video_callback = [&owner, offer] { watch(owner, offer); },
        .pay_callback = [offer] { pay(offer); },
        .close_callback = offer.declined});
}

void sell(engine::mortal& owner, const paid_offer& offer) {
    if (session.video_ads) make_offer(owner, offer);
    else pay(offer);
}
