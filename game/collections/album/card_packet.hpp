// A packet of cards. On the shelf it is a picture; the one that is opened holds its cards until the player has torn it
// open, shows them in a fan, and lets him collect them one by one.
#pragma once

#include "engine/display/canvas.hpp"
#include "game/collections/album/album_model.hpp"
#include "game/display/game_object.hpp"

class piece_card;
class tear_strip;

class card_packet : public game_object {
public:
    explicit card_packet(int cards);

    void open(const std::vector<album::packet_card>& cards);  // from now on it can be torn
    std::function<void()> on_card_home;  // a card has arrived in the album
    std::function<void()> on_collect;    // so has the last one

    engine::snapshot& picture() { return *picture_; }
    const char* kind() const override { return "card_packet"; }

private:
    struct held_card {
        engine::ref<piece_card> card;
        float offset;                        // from the middle of the fan
        bool is_duplicate;
    };
    void tear_off();
    void display_cards();
    void fan_out(const held_card& held, int number);
    void add_shine();
    void setup_collect();
    void collect_card(const held_card& held);
    void tell_duplicate();

    engine::ref<engine::snapshot> picture_;  // body, badge and cards, so that they bend as one
    engine::ref<tear_strip> strip_;
    std::vector<held_card> cards_;           // not collected yet
    std::size_t to_come_ = 0;                // to the album, those in flight included
};
