// The pets' own world, where those live that have left the nursery: maps of it, and a book that shows how often each
// was raised. Who comes with a pet that has just grown up finds it in the book, or on the map when it is in no page.
#pragma once

#include "game/popups/tabs/tabbed_game.hpp"

class minis_world : public tabbed_game {
public:
    minis_world();
    void shown() override;

    const char* kind() const override { return "minis_world"; }

private:
    void welcome();

    int new_mini_ = 0;                     // 0: nobody
};
