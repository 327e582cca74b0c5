// What the game has in the documents folder, which may hold others' files, too. It is known by the list that the game
// keeps, and by "data/kept_files.json" and the rooms' names where that list was lost, as after a restored backup.
#pragma once

#include <string>
#include <vector>

namespace kept_files {

std::vector<std::string> all();     // with mails, copies and what was damaged
std::vector<std::string> needed();  // to play
bool makes_sense(const std::string& name, const std::string& content);  // else its copy is needed

}  // namespace kept_files
