// atlas export ATLAS.json FOLDER          writes the names for each page: atlas_1.txt, atlas_2.txt
// atlas import 1.atlas 2.atlas ATLAS.json  makes the game's atlas of two text atlases
#include <filesystem>
#include <iostream>

#include "tools/atlas/heroes_atlas.hpp"
#include "tools/bake/files.hpp"

namespace fs = std::filesystem;

namespace {

void export_atlas(const std::string& atlas, const fs::path& folder) {
    int page = 0;
    for (const std::string& names : heroes_atlas::page_lists(heroes_atlas::json::parse(bake::read(atlas)))) {
        const fs::path list = folder / ("atlas_" + std::to_string(++page) + ".txt");
        if (!names.empty()) bake::write(list, names);
    }
}

}  // namespace

int main(int count, char** words) try {
    const std::vector<std::string> given(words + 1, words + count);
    if (given.size() == 3 && given[0] == "export") return export_atlas(given[1], given[2]), 0;
    if (given.size() == 4 && given[0] == "import")
        return bake::write(given[3], heroes_atlas::merged({bake::read(given[1]), bake::read(given[2])}).dump()), 0;
    std::cerr << "atlas export ATLAS.json FOLDER\natlas import 1.atlas 2.atlas ATLAS.json\n";
    return 2;
} catch (const std::exception& fault) {
    std::cerr << "atlas: " << fault.what() << '\n';
    return 1;
}
