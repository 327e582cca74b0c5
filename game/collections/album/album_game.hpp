// The open sticker album: packets of cards, the pages that they fill, and the fish that full pages give.
#pragma once

#include "game/collections/album/album_model.hpp"
#include "game/popups/tabs/tabbed_game.hpp"

class album_game : public tabbed_game {
public:
    explicit album_game(const engine::json& params);  // `tab`: what is open first, "packets", "album" or "fish"
    void destroy() override;
    void shown() override;

    void show_fish(int fish);            // in the list of the fish tab
    void show_page(const album::album_page& page);
    tab_bar& tabs() { return *item<tab_bar>("tab_control"); }

    const char* kind() const override { return "album_game"; }

private:
    void check_tab_marks(bool with_trans);

    std::optional<double> shown_time_;   // ms of the game clock
};
