// What costs coins is paid by a tap on its price, and by nothing else: the finger came down on it and was lifted there,
// nothing slid, nothing interrupted it or came over the screen, and the player hasn't pressed his way out. A run of taps
// pays once, and only for a price that was there when it began; any other tap just lets the price hop. Prices in rooms,
// shops and games ask this at the events of the touch that they hold; a window's buttons have `costs` instead.
#pragma once

#include <functional>

#include "engine/display/display_object.hpp"

// At once: the caller takes the coins. Who touches something else of the shop meanwhile is still there.
bool is_paid(const engine::touch_event& e, engine::display_object& price, const engine::display_object& shop);

// The price bounces first, and the player may still turn away.
void pay_after_bounce(const engine::touch_event& e, engine::display_object& price, const engine::display_object& shop,
                      std::function<void()> pay);
