// The pets' own world, where those live that have left the nursery: maps of it, and a book that shows how often each
// was raised. Who comes with a pet that has just grown up finds it in the book.
#pragma once

#include "game/popups/tabs/tabbed_game.hpp"

class minis_world : public tabbed_game {
public:
    minis_world();
    void shown() override;

    static void define();                  // its scene
    const char* kind() const override { return "minis_world"; }
};
