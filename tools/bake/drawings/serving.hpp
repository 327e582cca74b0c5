// What the bake makes of drawings: pictures, and tables that go with them. The pictures of one recipe lie packed in one
// file; the game reads each by itself and puts those that it shows together on texture pages.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "tools/bake/drawings/bitmap.hpp"
#include "tools/bake/cache.hpp"
#include "tools/bake/files.hpp"
#include "tools/bake/resource_folder.hpp"

namespace bake {

struct picture {
    std::string name;      // "images/ui/buttons/home.png"
    bitmap pixels;
    double width, height;  // points
};

struct dish {
    std::vector<picture> pictures;
    json parts = json::object();  // entries of "data/parts.json"
    json files = json::object();  // further resources: name, content

    void write(const std::filesystem::path& folder) const;
};

struct recipe {
    std::string name;  // of the file with its pictures
    digest key;        // of all that it is made from
    std::function<dish()> make;
};

// Makes what isn't in the cache yet, and the tables of all pictures ("pictures.json") and parts ("data/parts.json").
void serve(const std::vector<recipe>& recipes, double scale, const cache& cache, resource_folder& resources);

}  // namespace bake
