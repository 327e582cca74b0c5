// The player's sticker album as it is saved: which pieces he owns and has placed, which cards he had twice, and whose
// fish are his. A finished page gives its fish. What belongs together changes in one write.
#pragma once

#include <vector>

#include "game/collections/album/def_album.hpp"

namespace album {

struct album_page {
    int c_id = 1, p_id = 1;                // character and page
    bool operator==(const album_page&) const = default;
};

struct album_piece : album_page {
    int t_id = 1;                          // its place in the jigsaw, row by row
    bool operator==(const album_piece&) const = default;
};

enum class piece_status { none, card, placed };  // it only rises

int get_piece_num(const album_piece& piece);     // 1 to 243
album_piece get_piece_by_num(int num);
std::vector<album_page> all_pages();             // in the order of their fish

piece_status get_piece_status(const album_piece& piece);
std::vector<int> get_page_pieces(const album_page& page, piece_status status);
bool is_page_full(const album_page& page, piece_status least = piece_status::card);
int count_full_pages();                          // their pieces are owned, placed or not
bool is_album_finished();
bool has_unplaced_cards();

struct packet_card {
    album_piece piece;
    bool is_duplicate = false;                   // he had it already, perhaps from the same packet
};
std::vector<packet_card> add_cards(const std::vector<album_piece>& pieces);
int album_duplicates();                          // not yet spent
void spend_duplicates(int count);

// Puts a card's piece into its page. True: that was the last one, and the page's fish is the player's.
bool place_piece(const album_piece& piece);

// Fish ----------------------------------------------------------------------------------------------------------

int get_page_fish(const album_page& page);
album_page get_fish_page(int fish);              // of a fish that isn't free
bool is_fish_owned(int fish);
bool buy_fish(int fish);                         // false: too few coins, and the player is told so
bool is_new_fish(int fish);                      // owned, and not yet looked at
bool has_new_fish();
int newest_fish();                               // which he got last, or another new one; 0: none
void remove_from_new_fish(int fish);

void refresh_tab_marks();                        // each "!" that depends on the album looks again

}  // namespace album
