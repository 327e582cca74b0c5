// One of the album's three tabs: content on a ground of its own, around the middle of the screen.
#pragma once

#include "game/collections/album/def_album.hpp"
#include "game/display/game_object.hpp"

class album_game;

class album_tab : public game_object {
public:
    explicit album_tab(album_game& game) : game(game) { add_layer("background"); }

    virtual void on_show() {}
    virtual void on_hide() {}
    const char* kind() const override { return "album_tab"; }

protected:
    void set_background(const std::string& key);  // of `album::background`
    static engine::point half_screen();

    album_game& game;
};
