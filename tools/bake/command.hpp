// Runs another program of the project, such as the clip books' and the sound recipes' tools.
#pragma once

#include <string>
#include <vector>

namespace bake {

// Returns what it prints. Its complaints are seen as they come; when it fails, that is thrown.
std::string run(const std::vector<std::string>& words);

}  // namespace bake
