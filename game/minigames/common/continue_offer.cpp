#include "game/minigames/common/continue_offer.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/utils/analytics.hpp"

namespace {

void ask(minigame& game, const std::string& name, const std::function<void()>& go_on,
         const std::function<void()>& end) {
    utils::logEvent("continue_playing_" + name + "_offered", {{"offered", true}});
    const auto once_more = [=, &game] { ask(game, name, go_on, end); };
    offer(game, {
        .popup = "continue_minigame", .video = "continue_minigame_video",
        .price = def_constants.continue_minigame_price, .item = "Continue playing",
        .bought = [name, go_on](std::string_view currency) {
            utils::logEvent("continue_playing_" + name, {{"continue_playing_kind", currency}});
            go_on();
        },
        .declined = end, .failed = once_more, .refused = once_more});
}

}  // namespace

void offer_to_continue(minigame& game, const std::string& name, const std::function<void()>& go_on,
                       const std::function<void()>& end) {
    auto& way_out = *game.item<round_button>("back_button");
    way_out.disable(true);
    game.create_timer("offer_to_continue", 1100, [=, &game, &way_out] {
        way_out.disable(false);
        ask(game, name, go_on, end);
    });
}
