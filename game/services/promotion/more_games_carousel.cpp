#include "game/services/promotion/more_games_carousel.hpp"

#include "game/services/promotion/games_row.hpp"

more_games_carousel::more_games_carousel(more_games_list& list) : more_games_view("more_games_carousel", list) {
    auto& row = add_layer("middle");
    row.y = (games_row::foot - 0.5f) * icon_size.y;
    add_cross([this] { close(); });
    fade_in();
    list_.ask_for_version();
    load_games(row, {0, -25});
}

void more_games_carousel::show_games() {
    if (list_.games().empty()) return show_that_there_are_none(*layers["middle"], {});
    const auto to_store = [](const more_game& game, std::size_t) { open_store(game); };
    add_item<games_row>("row", *layers["middle"], list_, games_row_params{.icon_size = icon_size, .tapped = to_store,
                                                                        .enabled = [this] { return enabled; }});
}
