#include "game/services/promotion/more_games_view.hpp"

#include "engine/display/saved_image.hpp"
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

engine::picture& more_games_view::add_picture(const more_game& game, engine::group& to) const {
    const std::string address = game.icon_address();
    const auto [w, h] = icon_size;
    if (list_.from_resources()) return to.add<engine::image>(folder + address.substr(address.rfind('/') + 1), w, h);
    return to.add<engine::saved_image>(downloaded_pictures::content_of(address), w, h);
}

void more_games_view::show_that_there_are_none(engine::group& in, engine::point middle) {
    add_item<sleeper>("no_games", in, folder + "no_games.png", middle);
}

void more_games_view::open_store(const more_game& game) {
    open_store_page(game.url_store.empty() ? "" : "https://" + game.url_store);
}
