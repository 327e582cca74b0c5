// The "!" on the album button: a free packet is due, a card waits to be placed, or a fish hasn't been looked at.
// It looks again after the album and the mini world, on return to the game, and when the next packet falls due.
#pragma once

#include "game/frame/hook.hpp"
#include "game/ui/heads_up_display.hpp"

class album_mark : public engine::mortal {
public:
    // What the album tells; while it is absent, nothing waits in it.
    inline static hook<std::string()> what_waits;        // why there is something to do; "": there isn't
    inline static hook<std::int64_t()> packet_due_in;    // seconds; 0: it is there

    explicit album_mark(heads_up_display& hud);

private:
    void check(bool with_trans);
    void show(bool with_trans);

    heads_up_display& hud_;
    engine::timer next_packet_;
};
