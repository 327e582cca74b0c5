// The album itself: a strip with its characters, one page of the chosen one, and the ways to his other pages.
#pragma once

#include "game/collections/album/album_model.hpp"
#include "game/collections/album/album_tab.hpp"

class album_shelf;
class page_puzzle;
class page_turner;

class pages_tab : public album_tab {
public:
    explicit pages_tab(album_game& game);
    void on_show() override;
    void show_page(const album::album_page& page);

private:
    void add_characters();
    void add_page_turner();
    void choose_character(int c_id);
    void load_page(const album::album_page& page, bool no_trans);
    void on_fish();

    void show_characters(bool instant);
    void scroll_to_character(int c_id);
    void scroll_to_waiting_cards();      // a head with a mark may stand beside the screen
    void check_exclamation_marks();      // where cards wait to be placed, and what is finished
    void show_buttons(bool show, bool instant);

    album::album_page page_;
    engine::ref<album_shelf> shelf_;
    engine::ref<page_turner> turner_;
    engine::ref<page_puzzle> puzzle_;
};
