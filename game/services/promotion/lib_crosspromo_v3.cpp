#include "game/services/promotion/lib_crosspromo_v3.hpp"

#include "engine/stage.hpp"

namespace {

more_games_list& list() {
    static more_games_list only;
    return only;
}

}  // namespace

void lib_crosspromo_v3::new_crosspromo() {
    if (!crosspromo_obj) crosspromo_obj = engine::create<more_games_grid>(list());
}

more_games_carousel& lib_crosspromo_v3::new_carousel() { return engine::create<more_games_carousel>(list()); }

more_games_button& lib_crosspromo_v3::new_crosspromo_button(more_games_button::size size) {
    return engine::create<more_games_button>(size, list(), new_crosspromo);
}
