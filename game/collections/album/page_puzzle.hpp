// One page of the album: a jigsaw of nine pieces in its frame, the player's cards for it in a stack at the lower left,
// and the fish that the finished page gives. The stack's top card is taken, and its piece pulled into the page.
#pragma once

#include "game/collections/album/album_model.hpp"
#include "game/display/game_object.hpp"

struct piece_tile;

constexpr float page_frame_width = 216, page_frame_height = 192;

struct puzzle_events {
    std::function<void(bool selected)> on_card_select = {};  // one has left the stack, or is used up
    std::function<void()> on_fish = {};                      // a touch on the page's fish
};

class page_puzzle : public game_object {
public:
    page_puzzle(const album::album_page& page, puzzle_events events, bool no_trans);

    const album::album_page page;
    void enter();                        // the pieces fly in, and the cards are dealt
    void mark_fish(bool flag);
    const char* kind() const override { return "page_puzzle"; }

private:
    void add_frame();
    void add_fish();
    void load_full_image(float alpha);
    void load_full_image_frame();
    void load_tiles();
    void fly_in();
    void deal_cards();                   // they fall onto their stack
    void leave();
    void fly_out(piece_tile& tile);

    void listen(piece_tile& tile);       // it can be picked up, and goes back to its place
    void settle(piece_tile& tile, std::function<void()> then = {});
    bool drop_new_tile(piece_tile& tile);  // false: too far from its place
    void flash(bool finished);
    void on_puzzle_finished();

    puzzle_events events_;
    bool is_finished_;
};
