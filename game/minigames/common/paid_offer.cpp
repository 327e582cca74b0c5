#include "game/minigames/common/paid_offer.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/services.hpp"
#include "game/frame/utils/analytics.hpp"

namespace {

void watch(engine::mortal& owner, const paid_offer& offer) {
    const bool plays = economy::watch_video(owner, offer.video, [offer] {
        offer.gain("video");
        utils::logEvent("rewarded_video", {{"video_kind", offer.article}});
        economy::log_spending("video", 1, offer.article);
    }, offer.failed);
    if (!plays && offer.refused) offer.refused();
}

void pay(const paid_offer& offer) {
    if (economy::buy(offer.price, [&offer] { offer.gain("coins"); }, offer.refused))
        economy::log_spending("coins", offer.price, offer.article);
}

}  // namespace

void make_offer(engine::mortal& owner, const paid_offer& offer) {
    services::lib_popups.show_popup(offer.popup, services::popup_params{
        .video_name = offer.video, .price = offer.price, .data = offer.data, .owner = owner,
        .video_callback = [&owner, offer] { watch(owner, offer); },
        .pay_callback = [offer] { pay(offer); },
        .close_callback = offer.declined});
}

void offer_to_continue(engine::mortal& owner, const std::string& game, const std::function<void()>& go_on,
                       const std::function<void()>& end) {
    utils::logEvent("continue_playing_" + game + "_offered", {{"offered", true}});
    make_offer(owner, {
        .popup = "continue_minigame", .video = "continue_minigame_video", .article = "Continue playing",
        .price = def_constants.continue_minigame_price,
        .gain = [game, go_on](const char* with) {
            utils::logEvent("continue_playing_" + game, {{"continue_playing_kind", with}});
            go_on();
        },
        .declined = end,
        .failed = [&owner, game, go_on, end] { offer_to_continue(owner, game, go_on, end); }});
}
