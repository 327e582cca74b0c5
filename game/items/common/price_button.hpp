// The little button on a thing that can be had for a video or for coins, whichever the player's settings offer. A tap
// opens the popup that explains it.
#pragma once

#include <functional>
#include <string_view>

#include "game/popups/image_button.hpp"

class room_item;

// In place of one of that name; out of sight while the room is decorated.
image_button& add_price_button(room_item& item, std::string_view name, engine::group& in, int price,
                               std::function<void()> offer);
// The same for what is lent at the moment: a little clock.
image_button& add_rent_clock(room_item& item, std::string_view name, engine::group& in, std::function<void()> tell);

image_button_params price_button_look(int price);               // of the first
image_button_params price_look(int price, engine::point size);  // in coins, whatever the settings are
void hint_at(engine::display_object& button);  // when the thing itself is touched
