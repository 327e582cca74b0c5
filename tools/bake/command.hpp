// Runs another program of the project, such as the clip book's and the sound recipes' tools.
#pragma once

#include <string>
#include <vector>

namespace bake {

void run(const std::vector<std::string>& words);  // what it prints is seen; throws when it fails

}  // namespace bake
