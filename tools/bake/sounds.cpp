/*
 * Runs the audio script and puts each sound it reports into the resources; a line holds name, tab
 * and file.
 */
#include "tools/bake/sounds.hpp"

#include <sstream>
#include <string>

#include "tools/bake/command.hpp"

namespace bake {

void bake_sounds(const std::filesystem::path& cache_folder, resource_folder& resources) {
    std::istringstream made(run({"/usr/bin/python3", "tools/audio/make.py", cache_folder}));
    for (std::string name, file; std::getline(made, name, '\t') && std::getline(made, file);) resources.put(name, file);
}

}  // namespace bake
