#include "game/items/wardrobe/rack_tag.hpp"

#include <cmath>

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/ui_effects.hpp"

namespace wardrobe {

using engine::touch_phase;

namespace {
constexpr auto video = "clothes_unlock_video";
const def_shop_items::shop_item& row(const clothes& kind, int piece) {
    return *def_shop_items::find("clothes", kind.list, piece);
}
}  // namespace

rack_tag::rack_tag(room_item& rack, const clothes& kind, int piece, bool offered)
    : rack_(rack), kind_(kind), piece_(piece), price_(row(kind, piece).price), offered_(offered),
      rented_(kind.is_rented(piece)) {
    name = "button_coin";
    touch = [this](const engine::touch_event& event) { return on_touch(event); };
    auto picture = [this](const std::string& path, float width, float height, float x = 0, float y = 0) {
        auto& image = add<engine::image>(path, width, height);
        image.x = x, image.y = y;
    };
    if (rented_) {
        picture(dirs_def::buttons + "clock_lock.png", 26, 20);
        return;
    }
    if (offered_) picture(dirs_def::popups + "ad_icon.png", 13.2f, 10.4f, 0, 8.75f);
    picture("images/album/album_price_button.png", 34, 14);
    if (offered_) {
        picture(dirs_def::popups + "video_icon.png", 9, 8.7f, 0, -0.25f);
        return;
    }
    constexpr float coin = 9, gap = 3;
    auto& label = add<engine::text>(std::to_string(price_), engine::text_style{.font = "riffic-bold", .size = 9});
    const float width = label.width() + gap + coin;
    label.x = (label.width() - width) / 2, label.y = -1;
    picture(dirs_def::popups + "popups_coin.png", coin, coin, (width - coin) / 2);
}

void rack_tag::bounce(std::function<void()> then) {
    if (then)
        ui_effects::bounce(*this, {.times = {100, 100, 100}, .scales = {0.9f, 1.1f, 1}, .callback = std::move(then)});
    else ui_effects::bounce(*this, {.times = {100, 100, 100}, .scales = {1.1f, 0.9f, 1}});
}

bool rack_tag::on_touch(const engine::touch_event& event) {
    if (!rack_.enabled || !is_held(event)) return true;
    const bool strays = std::hypot(event.x - event.x_start, event.y - event.y_start) > 4;
    if (event.phase == touch_phase::ended) bounce([this] { press(); });
    else if (event.phase == touch_phase::moved && strays) hand_on(event);
    return true;
}

void rack_tag::press() {
    if (rented_) offer(true);
    else if (offered_) offer(false);
    else buy();
}

void rack_tag::offer(bool info) {
    const auto& item = row(kind_, piece_);
    const engine::json laid_out = {{"image", kind_.picture(piece_)}};
    services::lib_popups.show_popup(
        "timed_clothes",
        services::popup_params{.video_name = video,
                               .price = price_,
                               .info = info,
                               .end_time = lib_database::rented_item_end_time("clothes", kind_.list, piece_),
                               .data = {{"kind", std::string(kind_.list)},
                                        {"id", piece_},
                                        {"fix_holes", item.fix_holes},
                                        {"icon", item.outline_icon.is_null() ? laid_out : item.outline_icon}},
                               .owner = *this,
                               .video_callback = [this] { economy::watch_video(*this, video, [this] { rent(); }); },
                               .pay_callback = [this] { buy(); }});
}

void rack_tag::buy() {
    if (!economy::buy(price_, [this] { lib_database::save_owned_item("clothes", kind_.list, piece_); })) return;
    const std::string& item = row(kind_, piece_).name;
    economy::log_spending("coins", price_, item.empty() ? "wardrobe_item" : item);
    changed();
}

void rack_tag::rent() {
    lib_database::save_rented_item("clothes", kind_.list, piece_);
    utils::logEvent("rewarded_video", {{"video_kind", "Rent clothes"}, {"clothes_kind", kind_.list}});
    economy::log_spending("video", 1, kind_.list);
    changed();
}

}  // namespace wardrobe
