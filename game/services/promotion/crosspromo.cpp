/*
 * Builds one row of games at a time inside a group that the host passes in. init puts up loading
 * dots and asks the shared list to load; once that is done, show_games swaps the dots for the row,
 * and a tap reports the game's place to the host. The host can hand the same number to
 * openDownloadURL.
 */
#include "game/services/promotion/crosspromo.hpp"

#include "engine/stage.hpp"
#include "game/services/promotion/games_row.hpp"
#include "game/services/promotion/store_page.hpp"
#include "game/ui/lib_loading_screen.hpp"

namespace {

engine::ref<game_object> carousel;

void show_games(game_object& in, const crosspromo::init_params& params) {
    in.destroy_item("loading_image");
    const auto tapped = [told = params.item_callback](const more_game&, std::size_t position) {
        if (told) told(int(position) + 1);
    };
    // start_x is measured in the host's group, but the row sits in an object moved by in.x:
    // start_x 40 with in.x 240 gives -200.
    in.add_item<games_row>("row", in, more_games_list::shared(),
                           games_row_params{.icon_size = {params.size_x, params.size_y},
                                            .start_x = params.start_x ? *params.start_x - in.x : 0,
                                            .tapped = tapped});
}

}  // namespace

void crosspromo::init(const init_params& params) {
    destroy();
    if (!params.parent_group) return;
    auto& made = params.parent_group->add<game_object>();
    carousel = made;
    made.x = params.parent_group->to_local(engine::screen::play_area().centre()).x, made.y = params.start_y;
    auto& dots = lib_loading::new_loading_dots();
    made.items["loading_image"] = dots;
    made.insert(dots);
    dots.x = 0, dots.y = -25;
    // Loading may end after the row was destroyed; the reference is then empty and nothing is
    // built.
    more_games_list::shared().load([params, here = engine::ref(made)] { if (here) show_games(*here, params); });
}

bool crosspromo::newAppsExist() { return more_games_list::shared().newer_one_waits(); }

void crosspromo::openDownloadURL(int position) {
    const auto& games = more_games_list::shared().games();
    if (position >= 1 && std::size_t(position) <= games.size()) open_store_page(games[std::size_t(position) - 1].store_address());
}

void crosspromo::destroy() {
    if (carousel) carousel->destroy();
}
