// Looks through the tables that stand beside the drawings, as "data/tables.json" describes them.
#pragma once

namespace bake {

// Throws all mistakes, each with file, entry and key.
void check_tables();

}  // namespace bake
