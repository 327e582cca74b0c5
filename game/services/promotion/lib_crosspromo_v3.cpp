#include "game/services/promotion/lib_crosspromo_v3.hpp"

#include "engine/stage.hpp"

void lib_crosspromo_v3::new_crosspromo() {
    if (!crosspromo_obj) crosspromo_obj = engine::create<more_games_grid>(more_games_list::shared());
}

more_games_carousel& lib_crosspromo_v3::new_carousel() {
    return engine::create<more_games_carousel>(more_games_list::shared());
}

more_games_button& lib_crosspromo_v3::new_crosspromo_button(more_games_button::size size) {
    return engine::create<more_games_button>(size, more_games_list::shared(), new_crosspromo);
}
