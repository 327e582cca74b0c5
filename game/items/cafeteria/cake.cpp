#include "game/items/cafeteria/cake.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/services.hpp"
#include "game/frame/session.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/items/cafeteria/cake_stand.hpp"
#include "game/popups/image_button.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/ui/ui_effects.hpp"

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

image_button_params look() {
    image_button_params params{
        .defaultFile = {.image = "images/album/album_price_button.png"}, .width = 42.5f, .height = 17.5f};
    if (session.video_ads) {
        params.name = "button_video";
        params.default_icon = {
            {.image = dirs_def::popups + "video_icon.png", .width = 12, .height = 11.6f, .y = -0.25f}};
        params.ad_icon = {{.image = dirs_def::popups + "ad_icon.png", .width = 16.5f, .height = 13, .y = 10.5f}};
    } else {
        params.name = "button_coin";
        params.default_icon = {{.image = dirs_def::popups + "popups_coin.png", .width = 9, .height = 9}};
        params.label = std::to_string(def_constants.cake_coins_price);
        params.label_params = {.y_offset = -1, .max_width = 42, .align_icon = "left"};
        params.font = "riffic-bold";
        params.fontSize = 9;
    }
    return params;
}

}  // namespace

void offer_cake(room_item& cake, bool pop_in) {
    cake.destroy_item(button);
    image_button_params params = look();
    params.onRelease = [&cake](const engine::touch_event&) {
        if (cake.enabled)
            ui_effects::bounce(cake.part(button), {.times = {80, 70, 60}, .scales = {0.9f, 1.1f, 1},
                                                   .callback = [&cake] { show_offer(cake); }});
    };
    auto& made = cake.add_item<image_button>(button, cake, std::move(params));
    made.visible = !cake.room_ref->wrapper_ref.edit_mode;
    if (made.visible && pop_in)
        ui_effects::bounce(made, {.times = {0, 175, 100, 75}, .scales = {0.01f, 1.1f, 0.95f, 1}});
}

void add_cake_functions(room_item& cake) {
    engine::events::listen(cake, "settings_event", [&cake](const engine::event& event) {
        if (event.fields.value("action", "") == "video_ads_state_change" && cake.item(button)) offer_cake(cake, false);
    });
    cake.on_touch = [&cake](const item_event& event) {
        auto* offer = cake.item(button);
        if (event.ended() && offer && offer->visible)
            ui_effects::bounce(*offer, {.times = {80, 70, 60}, .scales = {1.1f, 0.9f, 1}});
    };
    cake.on_edit = [&cake](bool on) { if (auto* offer = cake.item(button)) offer->visible = !on; };
}
