// Looks through the tables that stand beside the drawings, as "data/tables.json" describes them, and whether those of the
// game are all there. What they say the game looks through itself.
#pragma once

namespace bake {

// Throws all mistakes, each with file, entry and key.
void check_tables();

}  // namespace bake
