// One copy of the game at a time on a documents folder, since two would erase each other's progress. The claim is a socket
// that bears the folder's number: it ends with the process, however that ends, and a second copy knocks at it.
#pragma once

#include <filesystem>

namespace engine::single_copy {

bool claim(const std::filesystem::path& documents);  // false: another copy has it, and has been told to show itself
bool was_called();                                   // another copy has knocked since the last question

}  // namespace engine::single_copy
