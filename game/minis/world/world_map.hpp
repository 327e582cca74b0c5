// The maps on which the pets live that the player has raised, each in its own country. Those that he can have next are
// silhouettes. A touch offers an egg.
#pragma once

#include "game/popups/tabs/sliding_pages.hpp"
#include "game/popups/tabs/tabbed_game.hpp"

class world_map : public tab_page {
public:
    explicit world_map(int new_mini);      // opens where it lives; 0: nobody is new
    void welcome(int mini_id);
    void redraw() { pages_->open(pages_->number()); }  // as the minis are owned now

    const char* kind() const override { return "world_map"; }

private:
    void touch_mini(engine::point content);

    engine::ref<sliding_pages> pages_;
};
