// atlas export ATLAS.json FOLDER          writes the names for each page: atlas_1.txt, atlas_2.txt
// atlas import 1.atlas 2.atlas ATLAS.json  makes the game's atlas of two text atlases
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "tools/atlas/heroes_atlas.hpp"

namespace fs = std::filesystem;

namespace {

std::string read(const fs::path& file) {
    std::ostringstream text;
    if (!(text << std::ifstream(file, std::ios::binary).rdbuf())) throw std::runtime_error("can't be read: " + file.string());
    return text.str();
}

void write(const fs::path& file, const std::string& text) {
    if (!(std::ofstream(file, std::ios::binary) << text << std::flush)) throw std::runtime_error("can't be written: " + file.string());
}

void export_atlas(const std::string& atlas, const fs::path& folder) {
    int page = 0;
    for (const std::string& names : heroes_atlas::page_lists(heroes_atlas::json::parse(read(atlas)))) {
        const fs::path list = folder / ("atlas_" + std::to_string(++page) + ".txt");
        if (!names.empty()) write(list, names);
    }
}

}  // namespace

int main(int count, char** words) try {
    const std::vector<std::string> given(words + 1, words + count);
    if (given.size() == 3 && given[0] == "export") return export_atlas(given[1], given[2]), 0;
    if (given.size() == 4 && given[0] == "import")
        return write(given[3], heroes_atlas::merged({read(given[1]), read(given[2])}).dump()), 0;
    std::cerr << "atlas export ATLAS.json FOLDER\natlas import 1.atlas 2.atlas ATLAS.json\n";
    return 2;
} catch (const std::exception& fault) {
    std::cerr << "atlas: " << fault.what() << '\n';
    return 1;
}
