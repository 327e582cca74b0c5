// The three kinds of clothes and what is special about each. Pieces are known by their number in the shop's catalogue.
#pragma once

#include <string>
#include <string_view>

#include "game/frame/services/heroes.hpp"
#include "game/rooms/hero_character.hpp"

struct clothes {
    std::string_view kind, list;                         // "hat"; "hats" in the shop
    int hero_character::*worn;
    int hero_record::*kept;                              // what the roster says that he wears
    void (hero_character::*set)(int id, clothes_options options);
    void (hero_character::*react)();

    std::string picture(int id) const;                   // as large as on a hero; empty: it isn't drawn
    bool is_owned(int id) const;                         // bought, won, or free for all
    bool is_rented(int id) const;
    bool is_owned_or_rented(int id) const { return is_owned(id) || is_rented(id); }

    static const clothes& of(std::string_view kind);
    static const clothes all[3];
};
