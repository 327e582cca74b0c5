// Promotes the maker's other games inside the game: an icon in the heads-up display, and the pager that it opens, which also
// comes after some visits to the shop. Without a server there is neither.
#pragma once

#include "game/services/promotion/crosspromo_icon_button.hpp"
#include "game/services/promotion/crosspromo_pager.hpp"

namespace lib_crosspromo_icon {

void init();                                          // see crosspromo_list
bool initialized();
bool all_data_ready();                                // there are games, with all their pictures
engine::json get_games_data();                        // {"assets_data": [{"app_sku": …}, …]}

crosspromo_icon_button& new_crosspromo_button();
void new_crosspromo(std::string_view sku, bool by_itself = false);  // opens the pager, unless it is open

}  // namespace lib_crosspromo_icon
