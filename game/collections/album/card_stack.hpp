// The player's cards for one page. The top one comes forward when it is touched; then its piece can be pulled out.
// While nothing happens the cards hop now and then, and a hand shows where the piece belongs.
#pragma once

#include "game/collections/album/album_widgets.hpp"

struct card_stack_params {
    engine::point place, selected_place;             // in the frame of the stack's parent
    engine::ref<engine::group> drag_layer;
    std::function<engine::point(const piece_tile& tile)> place_of;  // on the page, as a content point
    std::function<bool(piece_tile& tile)> on_drop;   // true: the page keeps it
    std::function<void(bool selected)> on_select;    // a card comes forward, or is used up
};

class card_stack : public game_object {
public:
    card_stack(const album::album_page& page, card_stack_params params);
    const char* kind() const override { return "card_stack"; }

private:
    void deal(const album::album_page& page);
    void offer_top_card();
    void select(piece_card& card);
    void let_pull_out(piece_card& card);
    void show_way(const piece_tile& tile);
    void take_back(piece_card& card, piece_tile& tile);
    void discard(piece_card& card);
    void hint();

    card_stack_params params_;
    std::vector<engine::ref<piece_card>> cards_;     // the top one last
};
