// The open sticker album: its three tabs, the bar that chooses between them, and the ways from one to another.
#pragma once

#include "game/collections/album/album_model.hpp"
#include "game/collections/album/tab_control.hpp"
#include "game/ui/heads_up_display.hpp"

class album_tab;
class fish_tab;
class pages_tab;

class album_game : public game_object {
public:
    explicit album_game(const std::string& start_tab);
    void destroy() override;

    void shown();                        // home leads back to where the player came from
    void set_mode(const std::string& tab);
    void show_fish(int fish);            // in the list of the fish tab
    void show_page(const album::album_page& page);

    void set_opening(bool flag);         // a packet has the whole screen for itself
    bool is_busy() const { return is_opening_; }

    tab_control& tabs() { return *tabs_; }
    heads_up_display& interface() { return *interface_; }
    const char* kind() const override { return "album_game"; }

private:
    void take_interface();
    void make_room_for_coins();
    void check_tab_marks(bool with_trans);

    std::map<std::string, engine::ref<album_tab>> pages_;  // by the tab's name
    engine::ref<tab_control> tabs_;
    engine::ref<heads_up_display> interface_;
    std::string active_tab_;
    bool is_opening_ = false;
};
