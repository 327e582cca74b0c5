#include "game/ui/magic_broom.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/services.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/ui/heads_up_display.hpp"

namespace {

constexpr const char* broom_video = "magic_broom_video";

void clean_for_video(heads_up_display& hud) {
    hud.params.clean_callback();
    utils::logEvent("rewarded_video", {{"video_kind", "Magic broom"}, {"location", "Magic broom " + hud.params.room}});
    economy::log_spending("video", 1, "Magic broom");
    economy::log_spending("magic_broom", 1, hud.params.room);
}

void pay(heads_up_display& hud, int price, const std::string& location) {
    if (!economy::buy(price, [&hud] { hud.params.clean_callback(); })) return;
    economy::log_spending("coins", price, "Magic broom");
    economy::log_spending("magic_broom", 1, location.empty() ? hud.params.room : location);
}

}  // namespace

void magic_broom::offer(heads_up_display& hud, const std::string& location) {
    const int price = def_constants.magic_broom_coins_price;
    services::lib_popups.show_popup("magic_broom", services::popup_params{
        .video_name = broom_video, .price = price, .owner = hud,
        .video_callback = [&hud] { economy::watch_video(hud, broom_video, [&hud] { clean_for_video(hud); }); },
        .pay_callback = [&hud, price, location] { pay(hud, price, location); }});
}
