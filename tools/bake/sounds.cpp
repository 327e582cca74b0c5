#include "tools/bake/sounds.hpp"

#include <cstdio>
#include <sstream>
#include <stdexcept>
#include <string>

namespace bake {

void bake_sounds(const std::filesystem::path& cache_folder, resource_folder& resources) {
    const std::string command = "/usr/bin/python3 tools/audio/make.py '" + cache_folder.string() + "'";
    std::FILE* output = popen(command.c_str(), "r");
    if (!output) throw std::runtime_error(command + ": can't be started");
    std::string lines;
    for (char part[4096]; std::size_t size = std::fread(part, 1, sizeof part, output);) lines.append(part, size);
    if (pclose(output) != 0) throw std::runtime_error(command + ": failed");  // it has said why

    std::istringstream made(lines);
    for (std::string name, file; std::getline(made, name, '\t') && std::getline(made, file);) resources.put(name, file);
}

}  // namespace bake
