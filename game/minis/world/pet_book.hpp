// The book of the pets: four on a page, how often each was raised, and the page's gift.
#pragma once

#include "game/popups/tabs/page_turner.hpp"
#include "game/popups/tabs/tabbed_game.hpp"

class pet_book : public tab_page {
public:
    pet_book();
    void turn_to(int mini_id);             // a page that isn't there leaves it as it is
    void celebrate(int mini_id);           // it was raised once more
    void draw_page();                      // anew, as the pets are owned now

    bool is_busy() const override { return pages_->is_busy(); }
    const char* kind() const override { return "pet_book"; }

private:
    void touch_page(const engine::touch_event& e);
    float fullness() const;                // of the page, 0 to 1

    engine::ref<page_turner> pages_;
};
