/*
 * Puts the font files that the faces in data/fonts.json need into the resources, each once, and
 * stops with the file's name if one isn't installed.
 */
#include "tools/bake/fonts.hpp"

#include <set>
#include <stdexcept>

#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

void bake_fonts(resource_folder& to) {
    const fs::path system = "/usr/share/fonts";
    const json fonts = read_json("data/fonts.json");
    std::set<fs::path> files;  // some have several faces
    for (const auto& [name, face] : fonts.at("faces").items()) files.insert(system / face.at("file").get<std::string>());
    for (const fs::path& file : files) {
        if (!fs::exists(file)) throw std::runtime_error("The font " + file.string() + " isn't installed");
        to.put("fonts" / file.filename(), file);
    }
}

}  // namespace bake
