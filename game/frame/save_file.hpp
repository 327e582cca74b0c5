// The save on the disk: a table of whole saves in the documents folder, of which only the newest row counts.
// A file that isn't such a table is set aside.
#pragma once

#include "engine/events.hpp"

namespace save_file {

inline constexpr auto name = "zenko_school.db";

engine::json read();                        // null: there is none, or it can't be decoded
bool append(const engine::json& save);      // a new row: older ones stay in the file and are never read again
bool replace(const engine::json& save);     // the newest row

}  // namespace save_file
