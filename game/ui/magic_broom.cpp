#include "game/ui/magic_broom.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/ui/heads_up_display.hpp"

using utils::logEvent;

namespace {

constexpr const char* video = "magic_broom_video";

void log_spending(const char* currency, int value, const std::string& item) {
    logEvent("spend_virtual_currency", {{"virtual_currency_name", currency}, {"value", value}, {"item_name", item}});
}

void clean_for_video(heads_up_display& hud) {
    hud.params.clean_callback();
    logEvent("rewarded_video", {{"video_kind", "Magic broom"}, {"location", "Magic broom " + hud.params.room}});
    log_spending("video", 1, "Magic broom");
    log_spending("magic_broom", 1, hud.params.room);
}

void show_video(heads_up_display& hud) {
    magic_broom::forget_video(hud);
    if (!session.video_ads || !services::lib_ads.is_video_ready(video, false))
        return services::lib_popups.video_not_ready();
    engine::events::listen(hud, "rewarded_video_event", [&hud](const engine::event& e) {
        if (e.fields.value("action", "") != "playback_ended") return;
        magic_broom::forget_video(hud);
        services::lib_ads.video_name.clear();
        if (e.fields.value("success", false)) clean_for_video(hud);
    });
    services::lib_ads.video_name = video;
    services::lib_ads.show_video(video);
}

void pay(heads_up_display& hud, int price, const std::string& location) {
    if (!lib_database::buy(price, [&hud] { hud.params.clean_callback(); }))
        return services::lib_popups.show_popup("out_of_coins", services::popup_params());
    sounds::play_sound("buy_coins_button");
    log_spending("coins", price, "Magic broom");
    log_spending("magic_broom", 1, location.empty() ? hud.params.room : location);
}

}  // namespace

void magic_broom::offer(heads_up_display& hud, const std::string& location) {
    const int price = def_constants.magic_broom_coins_price;
    services::lib_popups.show_popup("magic_broom", services::popup_params{
        .video_name = video, .price = price, .owner = hud,
        .video_callback = [&hud] { show_video(hud); }, .pay_callback = [&hud, price, location] { pay(hud, price, location); }});
}

void magic_broom::forget_video(heads_up_display& hud) { engine::events::forget(hud, "rewarded_video_event"); }
