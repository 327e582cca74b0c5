// The hearts that a game gives its player, beside its way out. One that is lost is shown large and runs dry.
#pragma once

#include "game/display/game_object.hpp"

class hearts : public game_object {
public:
    explicit hearts(int count);
    void lose(int left);
    bool is_losing() const { return layer("big")->visible; }
    void refresh(int left);
    const char* kind() const override { return "hearts"; }

private:
    void add_big_heart();
};
