// The "!" on the album button: a free packet is due, a card waits to be placed, or a fish hasn't been looked at.
// It looks again after the album and the mini world, on return to the game, and when the next packet falls due.
#pragma once

#include "game/ui/heads_up_display.hpp"

class album_mark : public engine::mortal {
public:
    explicit album_mark(heads_up_display& hud);

private:
    void check(bool with_trans);
    const char* reason() const;          // why there is something to do; null: there isn't
    void show(bool with_trans);
    double packet_due_in() const;        // seconds

    heads_up_display& hud_;
    engine::timer next_packet_;
};
