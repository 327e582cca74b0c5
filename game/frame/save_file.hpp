// The save on the disk: a table of whole saves in the documents folder, of which only the newest row counts. Beside it
// stands a copy of the last one written, which takes over when the file is damaged.
#pragma once

#include "engine/events.hpp"

namespace save_file {

inline constexpr auto name = "zenko_school.db";

// Null: there is none. Throws std::runtime_error when it is there, whole perhaps, but can't be read now: another program
// holds it, or the player has no right to it. Nothing may be written then.
engine::json read();
bool append(const engine::json& save);      // a new row: older ones stay in the file and are never read again
bool replace(const engine::json& save);     // the newest row
void replace_soon(const engine::json& save);  // while the game goes on

}  // namespace save_file
