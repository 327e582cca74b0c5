// The words of "data/tables.json": which of the game's names a value may have.
#pragma once

#include "game/tables/table_shapes.hpp"

// `room` is the one whose table is being looked through, or none.
table_shapes::words table_words(const std::string& room = "");
