// Looks through the tables that designers change: whether their keys are known, their values of the right kind, and whether
// what they name exists. What is wrong the game reads as it was meant, or not at all: it costs nothing but itself.
#pragma once

namespace tables {

// Reports each mistake with file, entry and key, and puts the better table in its place (engine/replaced_data.hpp), in every
// player's game. Called before the game reads any of them.
void mend();

}  // namespace tables
