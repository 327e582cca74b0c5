// The screen of the maker's other games: a grid of icons that scrolls; each leads to its game's page in the store, past the
// parental gate. A game that the player hasn't seen here before wears a mark.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/services/promotion/more_games_view.hpp"

class more_games_grid : public more_games_view {
public:
    explicit more_games_grid(more_games_list& list);

private:
    void add_bar();
    void add_scroll_view();
    void show_games() override;
    void add_icon(std::size_t index);
    bool touch_icon(engine::group& icon, const more_game& game, const engine::touch_event& e);
    void answer_tap(engine::group& icon, const more_game& game, bool is_asked);  // not: he taps on from what opened this

    engine::scroll_view* games_ = nullptr;
    bool game_selected_ = false;

    // of a cell, which stands in steps of its size and some space
    float width_ = 0, height_ = 0, scale_ = 1;
    engine::point first_;
};
