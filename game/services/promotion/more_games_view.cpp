#include "game/services/promotion/more_games_view.hpp"

#include "game/services/promotion/store_page.hpp"
#include "game/ui/lib_loading_screen.hpp"
#include "game/ui/sleeper.hpp"

more_games_view::more_games_view(const char* name, more_games_list& list) : full_screen_view(name), list_(list) {
    auto& back = *item<engine::rectangle>("bg");
    constexpr float tile = 128;
    back.tint = {};
    back.set_picture(folder + "pattern.png");
    back.tiled = {.x_scale = tile / back.w, .y_scale = tile / back.h};
}

void more_games_view::load_games(engine::group& in, engine::point at) {
    auto& dots = lib_loading::new_loading_dots();
    items["loading_image"] = dots;
    in.insert(dots);
    dots.x = at.x, dots.y = at.y;
    list_.load([self = engine::ref(*this)] {
        if (!self) return;
        self->destroy_item("loading_image");
        self->show_games();
    });
}

void more_games_view::show_that_there_are_none(engine::group& in, engine::point middle) {
    add_item<sleeper>("no_games", in, folder + "no_games.png", middle);
}

void more_games_view::open_store(const more_game& game) {
    open_store_page(game.store_address());
}
