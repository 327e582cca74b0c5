#include "tools/bake/fonts.hpp"

#include <nlohmann/json.hpp>

#include <stdexcept>

#include "tools/bake/cache.hpp"

namespace bake {

namespace fs = std::filesystem;

void bake_fonts(resource_folder& to) {
    const fs::path table = "data/fonts.json", system = "/usr/share/fonts";
    to.put(table, table);
    const auto fonts = nlohmann::json::parse(read(table));
    for (const auto& [name, face] : fonts.at("faces").items()) {
        const fs::path file = system / face.at("file").get<std::string>();
        if (!fs::exists(file)) throw std::runtime_error("The font " + file.string() + " isn't installed");
        to.put("fonts" / file.filename(), file);
    }
}

}  // namespace bake
