// The thirteen heroes as designers describe them in "data/heroes/heroes.json", in the order of their numbers: what each
// starts with, and how potions suit him. Numbers 10 and 11 are bodies that only potions give.
#pragma once

#include <string>
#include <vector>

#include "game/display/game_object.hpp"
#include "game/frame/services/heroes.hpp"

struct hero_def {
    hero_record start;                     // in the roster
    std::string pack;                      // he is there while this one is on; empty: always
    std::string voice;                     // the first letter of his sounds
    std::string song;                      // what he sings with the band; empty: he doesn't
    float colour_intensity = 0.5f, zombie_intensity = 1, zombie_hue = 0;
    std::vector<int> baby_outfits;
};

namespace def_heroes {
const std::vector<hero_def>& list();
const hero_def& of(int number);
}  // namespace def_heroes
