// What the screens of the maker's other games share: they wait for the list, show each game by its icon, and lead to its page
// in the store, past the parental gate.
#pragma once

#include "game/services/promotion/full_screen_view.hpp"
#include "game/services/promotion/more_games_list.hpp"

class more_games_view : public full_screen_view {
protected:
    static constexpr dirs_def::folder folder = more_games_list::folder;
    static constexpr engine::point icon_size = {96, 130};

    more_games_view(const char* name, more_games_list& list);
    void load_games(engine::group& in, engine::point at);  // a small wheel turns there until they come
    virtual void show_games() = 0;
    void show_that_there_are_none(engine::group& in, engine::point middle);
    static void open_store(const more_game& game);

    more_games_list& list_;
};
