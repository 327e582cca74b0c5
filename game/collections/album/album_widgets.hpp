// What several tabs of the album show: the turning shine, a piece of a jigsaw, and the card on which a piece comes.
#pragma once

#include "game/collections/album/album_model.hpp"
#include "game/display/game_object.hpp"

// Turns behind something that waits for the player.
struct shine : game_object {
    explicit shine(float scale = 1);
    void grow(double ms);
    const char* kind() const override { return "shine"; }
};

// Cut out of the page's picture; its origin is the middle of its shape.
struct piece_tile : game_object {
    explicit piece_tile(const album::album_piece& piece);
    const album::album_piece piece;
    const char* kind() const override { return "piece_tile"; }
};

class piece_card : public game_object {
public:
    explicit piece_card(const album::album_piece& piece);
    const album::album_piece piece;

    void set_anchors(float x, float y);  // the point of the card, 0 to 1, that lies at its origin
    const char* kind() const override { return "piece_card"; }

private:
    void add_preview(engine::group& preview);
};
