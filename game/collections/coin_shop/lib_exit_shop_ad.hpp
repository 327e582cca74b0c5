// The ad after a visit to the coin shop: whether one follows, and which. Screens about our other games and ads of the
// networks take turns, as often as the remote configuration says; without a word of it there are none.
#pragma once

namespace lib_exit_shop_ad {

void load();                    // hands `show_exit_shop_ad` to the ads mediator, if there is one
void show_exit_shop_ad();

}  // namespace lib_exit_shop_ad
