// What the tables of a room say about each other: whether kinds are drawn and used, things stand in what is there, and looks
// are sold.
#pragma once

#include "game/tables/table_contents.hpp"

namespace tables {

void check_rooms(contents& all);

}  // namespace tables
