/*
 * Lets the player try on and buy the looks of one item in a room. A touch activates the button,
 * which opens the price bar; change_item() then swaps the look in the room for the eye only, and
 * choose() stores it, after payment if need be. Closing compares the shown look with the stored
 * one and puts the latter back if they differ. Looks are numbered from 1, their places in looks_
 * from 0.
 */
#include "game/rooms/edit_button.hpp"

#include <algorithm>

#include "engine/display/picture.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/item_variants.hpp"
#include "game/rooms/price_bar.hpp"
#include "game/rooms/room_decoration.hpp"
#include "game/rooms/room_object.hpp"

namespace {
constexpr float button_width = 29, button_height = 53;
}  // namespace

// link is kept by reference and so must outlive the button.
edit_button::edit_button(room_object& room, room_decoration& decoration, std::string item_name,
                         const def_shop_item_links::shop_item_link& link)
    : room_(room), decoration_(decoration), link_(link), looks_(def_shop_items::list(link.def, link.item_id)) {
    idx = std::move(item_name);
    const bool up = link.direction == "up";

    // The pictures are named the other way round: "on" is the button that can be pressed.
    const bool christmas = std::ranges::any_of(
        looks_, [](const auto& look) { return look.pack == "christmas" && def_shop_items::is_active(look.pack); });
    const std::string side = up ? "2.png" : "1.png";
    auto picture = [&](const char* name, const std::string& file) {
        auto& image = add_item<engine::image>(name, *this, dirs_def::reskin + file + side, button_width, button_height);
        // The anchor is the corner at the item: an upward button extends up and to the right of
        // its position, any other down and to the left.
        image.anchor_x = up ? 0 : 1;
        image.anchor_y = up ? 1 : 0;
        return &image;
    };
    picture("button", christmas ? "reskin_button_christmas" : "reskin_button_on");
    picture("button_active", christmas ? "reskin_button_christmas" : "reskin_button_off")->visible = false;
    price_ = &add_item<price_bar>("price", *this, *this, up, link.slider);
    touch = [this](const engine::touch_event& event) { return on_touch(event); };
}

int edit_button::stored() const {
    const room_item* item = room_.find(idx);
    // Without the item in the room, the first look counts as stored.
    return item ? item_variants::stored(room_.room_name, item->params) : 1;
}

bool edit_button::is_owned(int variant) const {
    // variant must lie between 1 and the number of looks; it isn't checked here.
    return looks_[variant - 1].is_free() || lib_database::is_item_owned(link_.def, link_.item_id, variant);
}

// Looks of a season that is over stay with those who have them, unless the build locks them.
bool edit_button::may_have(int variant) const {
    const auto& look = looks_[variant - 1];
    // A reward can't be bought, so it stays out of the round until it is owned. Anything else from
    // an active pack may be tried on unpaid.
    if (look.is_reward && !is_owned(variant)) return false;
    if (def_shop_items::is_active(look.pack)) return true;
    if (tavrin_settings.lock_inactive_special_packs) return false;
    // Asks the database rather than is_owned(): being free isn't enough to keep a look once its
    // season is over.
    return lib_database::is_item_owned(link_.def, link_.item_id, variant) ||
           def_shop_items::stays_unlocked(look.pack);
}

bool edit_button::on_touch(const engine::touch_event& event) {
    if (!is_held(event) || lets_scroll(event)) return true;
    // Without looks it must not open: activate() would clamp to a range from 1 to 0, and looks_
    // has no element to show.
    if (event.phase != engine::touch_phase::began || active_ || looks_.empty()) return true;
    sounds::play_sound("paint_select_item");
    activate(true);
    // What the season brings is tried on at once.
    if (const std::string& pack = looks_[current_id_ - 1].pack; pack.empty() || !def_shop_items::is_active(pack)) {
        auto seasonal = std::ranges::find_if(looks_, [](const auto& look) {
            return !look.pack.empty() && !look.is_reward && def_shop_items::is_active(look.pack);
        });
        // change_item() takes a step, not a number: from look 2 to the fifth the step is 3. It
        // gets there at once, because may_have() holds for an active look that is no reward.
        if (seasonal != looks_.end()) change_item(int(seasonal - looks_.begin()) + 1 - current_id_);
    }
    return true;
}

void edit_button::activate(bool on) {
    if (on == active_) return;
    active_ = on;
    item("button")->visible = !on;
    item("button_active")->visible = on;
    if (on) {
        decoration_.activate(*this);
        to_front();
        // A stored number beyond the end of the list becomes the last look, which keeps the index
        // into looks_ valid.
        current_id_ = std::clamp(stored(), 1, int(looks_.size()));
        show_price();
    } else if (current_id_ != stored()) {
        // After choose() the two are equal, so a chosen look stays.
        show(stored());
    }
    price_->show(on);
}

// Passes over looks that the player may not have and wraps at both ends: with 5 looks, one step on
// from 5 gives 1. Steps of 1 or -1 come back to the start if nothing else is allowed, and then the
// look stays.
void edit_button::change_item(int step) {
    const int count = int(looks_.size()), before = current_id_;
    int variant = before;
    do {
        variant += step;
        if (variant > count) variant = 1;
        if (variant < 1) variant = count;
    } while (variant != before && !may_have(variant));
    if (variant != before) show(variant);
    show_price();
}

void edit_button::show(int variant) {
    current_id_ = variant;
    replace_item(room_, idx, variant);
    // Followers get the same number as the item itself.
    for (const std::string& follower : link_.linked) replace_item(room_, follower, variant);
}

void edit_button::show_price() {
    const auto& look = looks_[current_id_ - 1];
    // An owned look shows a tick, set if it is the stored one; any other shows its price.
    if (is_owned(current_id_)) price_->set_tick(current_id_ == stored());
    else price_->set_price(look.price);
    // Looked up by name each time, since show() may have replaced the item just before.
    const room_item* item = room_.find(idx);
    price_->set_slider(look.slider, item ? item->save_params : engine::json::object());
}

void edit_button::choose() {
    if (current_id_ == stored()) return;
    const auto& look = looks_[current_id_ - 1];
    auto keep = [&] { lib_database::set_room_data(room_.room_name, idx, current_id_); };
    if (is_owned(current_id_)) {
        keep();
        sounds::play_sound("button_sound");
    } else {
        const std::string_view name = look.name.empty() ? "edit_item" : std::string_view(look.name);
        // Ownership and the choice are stored in the callback that goes with the purchase. If it
        // isn't paid, neither is written here and the look is still only tried on.
        const bool paid = economy::buy(room_.room_name, look.price, name, [&] {
            lib_database::save_owned_item(link_.def, link_.item_id, current_id_);
            keep();
        });
        if (!paid) return void(sounds::play_sound("paint_confirm_item"));
    }
    utils::logEvent("select_content", {{"content_type", room_.room_name}, {"item_id", look.name}});
    price_->set_tick(true);
    sounds::play_sound("paint_confirm_item");
}

void edit_button::set_color(float fraction, float slider_x) {
    if (room_item* item = room_.find(idx)) item->set_color(fraction, slider_x);
}
