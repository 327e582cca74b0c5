/*
 * Keeps one button, found by its name, and two flags: it shows only while the offer stands and
 * nobody decorates. When the ads setting changes the button is built anew, and the flags are
 * applied to it again.
 */
#include "game/items/common/standing_offer.hpp"

#include "game/items/common/pop_in.hpp"
#include "game/rooms/room_item.hpp"

namespace {
constexpr auto button = "rv_button";
}

standing_offer::standing_offer(room_item& item, engine::group& in, float y, int price, std::function<void()> sell)
    : item_(item), in_(in), y_(y), price_(price), sell_(std::move(sell)) {
    build();
    item.on_edit = [this](bool on) {
        decorating_ = on;
        show();
    };
    engine::events::listen(*this, "settings_event", [this](const engine::event& event) {
        if (event.fields.value("action", "") == "video_ads_state_change") build();
    });
}

void standing_offer::build() {
    add_price_button(item_, button, in_, price_, sell_).y = y_;
    show();
}

void standing_offer::show() const { item_.part(button).visible = standing_ && !decorating_; }

void standing_offer::stand(bool on) {
    standing_ = on;
    show();
}

void standing_offer::pop_up() {
    stand(true);
    // During decoration only the flag is set; the button then appears without the animation once
    // decorating ends.
    if (!decorating_) ::pop_in(item_.part(button));
}

void standing_offer::hint() const {
    if (item_.part(button).visible) hint_at(item_.part(button));
}
