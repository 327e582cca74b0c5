// The button beside a thing that can be redecorated. Tapped, it opens a price bar whose arrows try on one look after
// the other; a look that is neither chosen nor bought there is gone when the button closes.
#pragma once

#include "game/display/game_object.hpp"
#include "game/rooms/def_shop_item_links.hpp"
#include "game/rooms/def_shop_items.hpp"

class price_bar;
class room_decoration;
class room_item;
class room_object;

class edit_button : public game_object {
public:
    edit_button(room_object& room, room_decoration& decoration, std::string item_name,
                const def_shop_item_links::shop_item_link& link);

    void activate(bool on);                // off: the stored look comes back
    void change_item(int step);            // to the next look that the player may have
    void choose();                         // takes the look that is shown: at once when it is his, else for coins
    void set_color(float fraction, float slider_x);

    const char* kind() const override { return "edit_button"; }

private:
    bool on_touch(const engine::touch_event& event);
    bool may_have(int variant) const;
    bool is_owned(int variant) const;
    int stored() const;
    void show(int variant);                // on the item and on those that follow it
    void show_price();

    room_object& room_;
    room_decoration& decoration_;
    const def_shop_item_links::shop_item_link& link_;
    const std::vector<def_shop_items::shop_item>& looks_;
    price_bar* price_;
    int current_id_ = 1;
    bool active_ = false;
};
