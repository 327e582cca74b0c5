// Pictures that appear together share pages, so that the game draws them without changing the texture.
// Each picture's border is spread outwards, so that nothing of its neighbours shows when it is scaled.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "tools/bake/bitmap.hpp"
#include "tools/bake/cache.hpp"
#include "tools/bake/files.hpp"
#include "tools/bake/resource_folder.hpp"

namespace bake {

struct picture {
    std::string name;      // "images/ui/buttons/home.png"
    bitmap pixels;
    double width, height;  // points
    int page = 0, x = 0, y = 0;
};

// Gives every picture its place; returns the size of each page. A picture larger than a page gets one of its own.
std::vector<pixel_box> arrange(std::vector<picture>& pictures, int page_size);

bitmap paint(pixel_box size, const std::vector<picture>& pictures, int page);

// What is made and kept together: pages, the entries of their pictures, and tables.
struct dish {
    std::vector<picture> pictures;
    std::vector<pixel_box> pages;
    json parts = json::object();  // entries of "data/parts.json"
    json files = json::object();  // further resources: name, content

    void write(const std::filesystem::path& folder) const;
};

struct recipe {
    std::string name;  // of its pages
    digest key;        // of all that it is made from
    std::function<dish()> make;
};

// Makes what isn't in the cache yet, and the tables of all pictures ("pictures.json") and parts ("data/parts.json").
void serve(const std::vector<recipe>& recipes, double scale, const cache& cache, resource_folder& resources);

}  // namespace bake
