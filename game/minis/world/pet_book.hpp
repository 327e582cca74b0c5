// The book of the pets: four on a page, how often each was raised, and the page's gift.
#pragma once

#include "game/popups/tabs/sliding_pages.hpp"
#include "game/popups/tabs/tabbed_game.hpp"

class pet_book : public tab_page {
public:
    explicit pet_book(int new_mini);       // who comes from the nursery; 0: nobody
    void celebrate();                      // it is counted, now that all can see it
    void redraw() { pages_->open(pages_->number()); }  // as the pets are owned now

    const char* kind() const override { return "pet_book"; }

private:
    void draw_page(game_object& page, int number) const;
    void touch_page(engine::point content);
    int raised(int mini_id) const;         // how often
    float fullness(int page) const;        // 0 to 1
    int first_page() const;                // to open
    bool gift_waits(int page) const;       // full, and nobody has opened it
    void mark_gifts() const;

    int new_mini_;                         // until it is counted
    engine::ref<sliding_pages> pages_;
};
