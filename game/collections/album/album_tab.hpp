// One of the album's three tabs. It tells how long it is looked at.
#pragma once

#include "game/collections/album/album_game.hpp"

class album_tab : public tab_page {
public:
    album_tab(album_game& game, std::string name) : game(game), tab_name_(std::move(name)) {}
    void on_show() override;
    void on_hide() override;

protected:
    void set_background(const std::string& key);  // of `album::background`
    static engine::point half_screen();

    album_game& game;

private:
    std::string tab_name_;
    double shown_time_ = 0;              // ms of the game clock
};
