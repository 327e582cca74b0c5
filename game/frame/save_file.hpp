// The save on the disk: a database in the documents folder with a table of whole saves, of which only the newest row
// counts. It is kept like every other file of the game.
#pragma once

#include <optional>
#include <string>

#include "engine/events.hpp"

namespace save_file {

inline constexpr auto name = "zenko_school.db";

engine::json read();                        // null: there is none
std::optional<engine::json> understand(const std::string& content);  // empty: it is damaged
void write(const engine::json& save);       // the newest row; the game doesn't wait for the disk

}  // namespace save_file
