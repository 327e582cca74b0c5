// Where the album's cards come from: a packet that is free once a day, one for coins and one for cards that the player
// had twice. A video shortens the wait for the free one.
#pragma once

#include "game/collections/album/album_packets.hpp"
#include "game/collections/album/album_tab.hpp"

class card_packet;
class image_button;

class packets_tab : public album_tab {
public:
    explicit packets_tab(album_game& game);
    void on_show() override;
    void on_hide() override;
    bool is_busy() const override { return item("opening_packet"); }

private:
    void add_packet(const album::packet_kind& kind);
    void add_button(const album::packet_kind& kind);
    void add_video_button(const album::packet_kind& kind);
    void press(const album::packet_kind& kind, const engine::touch_event& e);
    void on_packet_click(const album::packet_kind& kind);
    void say_what_is_missing(const album::packet_kind& kind);
    void offer_video();
    void start_opening(const album::packet_kind& kind, const std::vector<album::packet_card>& cards);
    void end_opening();
    void give_screen(bool flag);         // to the packet that is opened: everything else steps back
    void catch_card();                   // the album's button gives way under a card that flies into it

    void refresh();                      // what can be had, and what it costs
    void tick();
    void check_enabled_packets();
    void check_video_button(bool instant);

    bool video_shown_ = false;
    engine::ref<engine::display_object> offer_;  // to wait less
};
