// The roster: what the game remembers about each hero between runs, in "characters_data.json". The rows themselves are
// `services::lib_inventory.array_of_characters`, read and written by everybody who meets a hero.
#pragma once

namespace lib_inventory {
void init();       // the heroes as they start, then what the file knows
void save_data();
void save_soon();  // after this step, so that a piece which changes its owner is never worn by two
}  // namespace lib_inventory
