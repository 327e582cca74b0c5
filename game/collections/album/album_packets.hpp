// Packets of cards: when each kind can be had, what it costs and what it holds. Its cards are the player's from the
// moment in which he pays, in the same write, so an opening that is cut short loses nothing.
#pragma once

#include <cstdint>

#include "game/collections/album/album_model.hpp"

namespace album {

std::int64_t packet_due_in();                         // seconds until the free one; 0: it is there
void shorten_packet_time(int seconds);
std::string what_waits();                             // for the player in the album: why he should open it; "": nothing

bool can_open_packet(const packet_kind& kind);
std::vector<packet_card> open_packet(const packet_kind& kind);  // pays for one that can be opened

// First what brings the player closest to a full page.
std::vector<album_piece> get_new_packet_cards(int count);

}  // namespace album
