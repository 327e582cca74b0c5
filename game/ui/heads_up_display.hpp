// The buttons over every room, the album and the shops: home, settings, magic broom, decoration, album, hero shelf and
// the coins. It also carries the popups, and above them the blocker that freezes touch while scenes change.
// "data/interface.json" places the buttons.
#pragma once

#include "game/ui/round_button.hpp"

class album_mark;

struct interface_params {
    std::string room = {};                     // "classroom" …, or a screen: album, potions_shop, chemistry, minis
    engine::ref<game_object> room_ref = {};    // the room it acts on
    hook<void()> clean_callback = {};          // the magic broom was paid for
    hook<void()> edit_before_bounce = {}, edit_callback = {};  // decoration mode on or off
};

class heads_up_display : public game_object {
public:
    heads_up_display();
    ~heads_up_display() override;
    void create();                             // once it is on the stage

    interface_params params;
    bool edit_mode = false, touch_disabled = false;

    round_button& button(std::string_view name) const { return *item<round_button>(name); }  // "home_button" …
    void set_mode(interface_params mode);
    void set_edit_mode(bool flag);
    void bottom_buttons_up(bool flag);         // out of the way of the hero shelf
    void show_ui(bool flag);                   // fades the buttons, not the popups
    void disable_touch(bool flag);

    void start_album_check(bool flag);         // the "!" on the album button
    // A strip that shows how far something has come, and how it gets to the next count.
    void new_progress_update(const std::string& kind, int id, int count, std::optional<int> next_count = {});

    const char* kind() const override { return "heads_up_display"; }

private:
    void add_buttons();
    void add_coins();
    void add_crosspromo();
    void add_touch_blocker();
    void add_send_button();
    void offer_send_button(bool flag);

    std::unique_ptr<album_mark> album_mark_;
};
