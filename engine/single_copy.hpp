// One copy of the game at a time on a documents folder, since two would erase each other's progress. The claim is a socket
// that bears the folder's number, at which a second copy knocks, and a lock on the folder, which lasts until everything is
// saved. Both end with the process, however that ends.
#pragma once

#include <chrono>

#include <filesystem>

namespace engine::single_copy {

// False: another copy has it, and has been told to show itself. One that has left may still be saving; if that takes longer
// than `patience`, it throws.
bool claim(const std::filesystem::path& documents, std::chrono::milliseconds patience = std::chrono::seconds(10));
bool was_called();                                   // another copy has knocked since the last question
void leave();                                        // who comes now waits for the end of this copy, then plays

}  // namespace engine::single_copy
