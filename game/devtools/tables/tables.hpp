// Looks through the tables that authors of rooms, heroes and clothes change: whether their keys are known, their values of
// the right kind, and whether what they name exists. What is wrong is left out of what the game reads: it costs nothing but itself.
#pragma once

namespace tables {

// Reports each mistake with file, entry and key. Called before the game reads any of them.
void check();

}  // namespace tables
