#include "game/items/cafeteria/cake.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/services.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/cake_stand.hpp"
#include "game/items/common/pop_in.hpp"
#include "game/items/common/price_button.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

namespace {

constexpr auto button = "rv_button", video = "birthday_cake_video";

void open(room_item& cake) {
    if (cake_stand* stand = cake_stand::in(*cake.room_ref)) stand->open();
}

void watch(room_item& cake) {
    economy::watch_video(cake, video, [&cake] {
        utils::logEvent("rewarded_video", {{"video_kind", "Birthday cake"}});
        economy::log_spending("video", 1, "Birthday cake");
        open(cake);
    });
}

void pay(room_item& cake) {
    if (cake_stand* stand = cake_stand::in(*cake.room_ref)) stand->pay_and_open();
}

void show_offer(room_item& cake) {
    services::lib_popups.show_popup(
        "birthday_cake", services::popup_params{.video_name = video,
                                                .price = def_constants.cake_coins_price,
                                                .owner = cake,
                                                .video_callback = [&cake] { watch(cake); },
                                                .pay_callback = [&cake] { pay(cake); }});
}

}  // namespace

void offer_cake(room_item& cake, bool pops_in) {
    auto& made = add_price_button(cake, button, cake, def_constants.cake_coins_price, [&cake] { show_offer(cake); });
    if (made.visible && pops_in) pop_in(made);
}

void add_cake_functions(room_item& cake) {
    engine::events::listen(cake, "settings_event", [&cake](const engine::event& event) {
        if (event.fields.value("action", "") == "video_ads_state_change" && cake.item(button)) offer_cake(cake, false);
    });
    cake.on_touch = [&cake](const item_event& event) {
        auto* offer = cake.item(button);
        if (event.ended() && offer && offer->visible) hint_at(*offer);
    };
    cake.on_edit = [&cake](bool on) { if (auto* offer = cake.item(button)) offer->visible = !on; };
}

}  // namespace cafeteria
