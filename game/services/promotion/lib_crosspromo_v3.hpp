// The maker's other games, for whoever wants to show them: a button in the heads-up display, the television in the hall.
#pragma once

#include "game/services/promotion/more_games_button.hpp"
#include "game/services/promotion/more_games_carousel.hpp"
#include "game/services/promotion/more_games_grid.hpp"

namespace lib_crosspromo_v3 {

inline engine::ref<more_games_grid> crosspromo_obj;   // the open screen

void new_crosspromo();                                // opens it, unless it is open
more_games_carousel& new_carousel();                  // the older screen
more_games_button& new_crosspromo_button(more_games_button::size size);

}  // namespace lib_crosspromo_v3
